import type { ReactNode } from 'react'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { CollapsingHeader } from '../../core/ui/screens/CollapsingHeader'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { defineScreen } from '../../core/ui/screens/screen'
import { StampDetailsSkeleton } from './StampDetailsSkeleton'
import type { Stamp } from './stamp'
import styles from './stampDetailsScreen.module.css'
import { StampsRepository } from './stampsRepository'

interface Edition {
  headline: (stamp: Stamp) => string
  /** All stamps of the card. */
  collected: (stamp: Stamp) => ReactNode
}

class StampDetailsScreenModel extends RecordScreenModel<Stamp, string> {
  constructor({ code }: { code: string }) {
    super({
      key: code,
      watch: (code) => services.get(StampsRepository).watchStamp(code),
      refresh: (code) => services.get(StampsRepository).refreshStamp(code),
    })
  }
}

function StampDetails({ model, edition }: { model: StampDetailsScreenModel; edition: Edition }) {
  const stamp = model.record!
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
    title: ({ record }) => record?.name ?? '',
    kind: 'detail',
    loading: StampDetailsSkeleton,
    body: ({ model }) => <StampDetails model={model} edition={edition} />,
  })
