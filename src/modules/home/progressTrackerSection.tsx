import { type Observable, of } from 'rxjs'
import { LauncherService } from '../../core/device/launcher'
import { ProgressTrackersRepository, type VyrProgressTrackerDatabaseModel } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { formatProgress, tierProgress } from '../customer/tiers/tierProgress'
import { defineSection } from '../menu/homeSection'
import styles from './progressTrackerSection.module.css'

const trackers = () => services.get(ProgressTrackersRepository).tracker

export const progressTrackerSection = defineSection<VyrProgressTrackerDatabaseModel | null>({
  watch(item): Observable<VyrProgressTrackerDatabaseModel | null> {
    const code = item?.property('code')
    return code ? trackers().watch(code) : of(null)
  },
  refresh(item) {
    const code = item?.property('code')
    return code ? [trackers().refresh(code)] : []
  },
  body({ data: tracker, item }) {
    if (!tracker) return null
    const link = item?.property('link') ?? ''
    const open = URL.canParse(link) ? () => services.get(LauncherService).launchUrl(link) : undefined
    return (
      <Card
        name="progress_tracker_link"
        className={styles.card}
        onClick={open}
        {...tapsAbout('Progress tracker', tracker.code)}
      >
        <strong>{tracker.name}</strong>
        <ProgressBar ratio={tierProgress(tracker).ratio} label={tracker.name ?? ''} />
        <span>
          <b>{formatProgress(tracker.currentValue)}</b> / {formatProgress(tracker.maxValue)}
        </span>
        <span className={styles.about}>{tracker.currentValueText}</span>
      </Card>
    )
  },
})
