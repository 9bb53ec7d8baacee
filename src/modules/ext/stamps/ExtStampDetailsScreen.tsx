import { NoDataError } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { ExpandableText } from '../../../core/ui/ExpandableText'
import { Picture } from '../../../core/ui/pictures/Picture'
import { RemoteImage } from '../../../core/ui/pictures/RemoteImage'
import { CollapsingHeader } from '../../../core/ui/screens/CollapsingHeader'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { StampDetailsSkeleton } from '../../stamps/StampDetailsSkeleton'
import { StampGrid } from '../../stamps/StampGrid'
import type { Stamp } from '../../stamps/stamp'
import { StampsRepository } from '../../stamps/stampsRepository'
import styles from './ExtStampDetailsScreen.module.css'

class ExtStampDetailsScreenModel extends VyrScreenModel {
  stamp: Stamp | null = null
  readonly #code: string

  constructor({ code }: { code: string }) {
    super()
    this.#code = code
  }

  override load() {
    this.watch(services.get(StampsRepository).watchStamp(this.#code), (stamp) => {
      this.stamp = stamp
      this.error = stamp ? null : new NoDataError('No stamps of this code')
    })
  }

  override refresh() {
    return services.get(StampsRepository).refreshStamp(this.#code)
  }
}

function StampDetails({ model }: { model: ExtStampDetailsScreenModel }) {
  const stamp = model.stamp!
  return (
    <article className={styles.page}>
      <CollapsingHeader title={stamp.name ?? ''}>
        <RemoteImage file={stamp.imageId} placeholder={<Picture name="core/placeholder_large" />} />
      </CollapsingHeader>
      <Card className={styles.card}>
        <h1>{stamp.title}</h1>
        {stamp.description && <ExpandableText lines={5}>{stamp.description}</ExpandableText>}
      </Card>
      <Card className={styles.card}>
        <h2>{t('ext.stamps.details.collected_stamps')}</h2>
        <StampGrid stamp={stamp} />
      </Card>
    </article>
  )
}

export const ExtStampDetailsScreen = defineScreen({
  model: (args: { code: string }) => new ExtStampDetailsScreenModel(args),
  title: ({ stamp }) => stamp?.name ?? '',
  kind: 'detail',
  loading: StampDetailsSkeleton,
  body: StampDetails,
})
