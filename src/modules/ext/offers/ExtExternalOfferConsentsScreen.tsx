import { HtmlContentView } from '../../../core/ui/html/HtmlContentView'
import { TextSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import styles from './ExternalOfferScreens.module.css'
import { ExternalOfferModel } from './externalOfferModel'
import { splitNumberedPoints } from './numberedPoints'
import { PointsList } from './PointsList'

/** The terms of one offer. */
export const ExtExternalOfferConsentsScreen = defineScreen({
  model: (args: { offerCode: string }) => new ExternalOfferModel(args),
  title: 'ext.offers.external.consents.title',
  kind: 'form',
  loading: TextSkeleton,
  body: ({ model }) => {
    const { intro, points } = splitNumberedPoints(model.record!.termsConds)
    return (
      <div className={styles.terms}>
        {intro && <HtmlContentView html={intro} />}
        <PointsList points={points} />
      </div>
    )
  },
})
