import styles from './ProgressBar.module.css'
import { useViewKey } from './viewKey'

/** How far something has come, from 0 to 1; it fills once when it appears. */
export function ProgressBar({ ratio, label }: { ratio: number; label: string }) {
  const share = Math.min(1, Math.max(0, ratio)) * 100
  return (
    <div
      role="progressbar"
      data-key={useViewKey('progress_indicator')}
      aria-label={label}
      aria-valuenow={Math.round(share)}
      aria-valuemin={0}
      aria-valuemax={100}
      className={styles.bar}
    >
      <div style={{ width: `${share}%` }} />
    </div>
  )
}
