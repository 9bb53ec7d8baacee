import { services } from '../../../core/services'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { useViewKey } from '../../../core/ui/viewKey'
import { StampCard, StampCardSkeleton } from '../../stamps/StampCard'
import type { Stamp } from '../../stamps/stamp'
import { StampsRepository } from '../../stamps/stampsRepository'
import styles from './ExtStampsScreen.module.css'

class ExtStampsScreenModel extends VyrScreenModel {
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

export const ExtStampsScreen = defineScreen({
  model: () => new ExtStampsScreenModel(),
  title: 'ext.stamps.list.title',
  kind: 'list',
  guest: { text: 'ext.stamps.list.guest', picture: 'stamps/empty_large' },
  empty: ({ stamps }) => !stamps.length && { text: 'ext.stamps.list.empty', picture: 'stamps/empty_large' },
  loading: () => (
    <div className={styles.list}>
      <StampCardSkeleton />
      <StampCardSkeleton />
      <StampCardSkeleton />
    </div>
  ),
  body: ({ model }) => (
    <ul className={styles.list} data-key={useViewKey('list')}>
      {model.stamps.map((stamp) => (
        <li key={stamp.code}>
          <StampCard stamp={stamp} place="list" />
        </li>
      ))}
    </ul>
  ),
})
