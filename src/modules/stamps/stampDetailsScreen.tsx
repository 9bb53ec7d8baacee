import type { ReactNode } from 'react'
import { NoDataError } from '../../core/network/errors'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { CollapsingHeader } from '../../core/ui/screens/CollapsingHeader'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { StampDetailsSkeleton } from './StampDetailsSkeleton'
import type { Stamp } from './stamp'
import styles from './stampDetailsScreen.module.css'
import { StampsRepository } from './stampsRepository'

interface Edition {
  headline: (stamp: Stamp) => string
  /** All stamps of the card. */
  collected: (stamp: Stamp) => ReactNode
}

class StampDetailsScreenModel extends VyrScreenModel {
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

function StampDetails({ model, edition }: { model: StampDetailsScreenModel; edition: Edition }) {
  const stamp = model.stamp!
  return (
    <article className={styles.page}>
      <CollapsingHeader title={stamp.name ?? ''}>
        <RemoteImage file={stamp.imageId} placeholder={<Picture name="core/placeholder_large" />} />
      </CollapsingHeader>
      <Card className={styles.card}>
        <h1>{edition.headline(stamp)}</h1>
        {stamp.description && <ExpandableText lines={5}>{stamp.description}</ExpandableText>}
      </Card>
      <Card className={styles.card}>{edition.collected(stamp)}</Card>
    </article>
  )
}

export const stampDetailsScreen = (edition: Edition) =>
  defineScreen({
    model: (args: { code: string }) => new StampDetailsScreenModel(args),
    title: ({ stamp }) => stamp?.name ?? '',
    kind: 'detail',
    loading: StampDetailsSkeleton,
    body: ({ model }) => <StampDetails model={model} edition={edition} />,
  })
