import { type Observable, of } from 'rxjs'
import { LauncherService } from '../../core/device/launcher'
import { numberFormat } from '../../core/format/numbers'
import { ProgressTrackersRepository, type VyrProgressTrackerDatabaseModel } from '../../core/reference/progressTrackers'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { ProgressBar } from '../../core/ui/ProgressBar'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { defineSection } from './homeSection'
import styles from './progressTrackerSection.module.css'
import { tierProgress } from './tierProgress'

const trackers = () => services.get(ProgressTrackersRepository).tracker
const shown = (value: number | null) => (value === null ? '' : numberFormat(0, 2).format(value))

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
          <b>{shown(tracker.currentValue)}</b> / {shown(tracker.maxValue)}
        </span>
        <span className={styles.about}>{tracker.currentValueText}</span>
      </Card>
    )
  },
})
