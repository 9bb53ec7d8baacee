import type { ReactNode } from 'react'
import { services } from '../../core/services'
import { ItemList } from '../../core/ui/lists/ItemList'
import { PageBody } from '../../core/ui/screens/PageBody'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { StampCardSkeleton } from './StampCard'
import type { Stamp } from './stamp'
import { StampsRepository } from './stampsRepository'

interface Edition {
  texts: 'stamps.list' | 'ext.stamps.list'
  card: (stamp: Stamp) => ReactNode
}

class StampsScreenModel extends FreshScreenModel {
  stamps: readonly Stamp[] = []

  override load() {
    this.watch(services.get(StampsRepository).watchStamps(), (stamps) => {
      this.stamps = stamps
    })
  }

  override refresh() {
    return services.get(StampsRepository).refreshStamps()
  }
}

const codeOf = ({ code }: Stamp) => code

/** The cards on which the member collects. */
export const stampsScreen = ({ texts, card }: Edition) =>
  defineScreen({
    model: () => new StampsScreenModel(),
    title: `${texts}.title`,
    kind: 'list',
    guest: { text: `${texts}.guest`, picture: 'stamps/empty_large' },
    empty: ({ stamps }) => !stamps.length && { text: `${texts}.empty`, picture: 'stamps/empty_large' },
    loading: () => (
      <PageBody>
        <StampCardSkeleton />
        <StampCardSkeleton />
        <StampCardSkeleton />
      </PageBody>
    ),
    body: ({ model }) => (
      <PageBody>
        <ItemList items={model.stamps} id={codeOf} gap={12} rowHeight={182}>
          {card}
        </ItemList>
      </PageBody>
    ),
  })
