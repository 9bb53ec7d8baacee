import { HtmlContentView } from '../../../core/ui/html/HtmlContentView'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { TextSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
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
      <PageBody>
        {intro && <HtmlContentView html={intro} />}
        <PointsList points={points} />
      </PageBody>
    )
  },
})
