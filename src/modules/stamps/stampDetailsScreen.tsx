import type { ReactNode } from 'react'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { DetailCard } from '../../core/ui/DetailCard'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { DetailPage } from '../../core/ui/screens/DetailPage'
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
    <DetailPage
      title={stamp.name}
      pictures={<RemoteImage file={stamp.imageId} placeholder={<Picture name="core/placeholder_large" />} />}
    >
      <DetailCard title={edition.headline(stamp)}>
        {stamp.description && (
          <ExpandableText lines={5} html>
            {stamp.description}
          </ExpandableText>
        )}
      </DetailCard>
      <Card className={styles.card}>{edition.collected(stamp)}</Card>
    </DetailPage>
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
