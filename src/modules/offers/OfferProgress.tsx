import { formatNumber } from '../../core/format/numbers'
import { times } from '../../core/ui/screens/Skeletons'
import styles from './OfferProgress.module.css'
import type { OfferProgressTracker } from './offer'

interface Props {
  tracker: OfferProgressTracker
  label: string
  'data-key'?: string
}

/** A few steps are shown one by one, more of them as a whole. */
export function OfferProgress({ tracker, label, ...rest }: Props) {
  const max = tracker.maxValue ?? 1
  const current = tracker.currentValue ?? 0
  const ratio = max ? current / max : 0
  const steps = max > 10 ? 0 : Math.floor(max)
  return (
    <div className={styles.progress} {...rest}>
      <div
        role="progressbar"
        aria-label={label}
        aria-valuenow={current}
        aria-valuemin={0}
        aria-valuemax={max}
        className={styles.bar}
      >
        {steps ? (
          times(steps, (at) => <span key={at} className={at < Math.floor(current) ? styles.done : undefined} />)
        ) : (
          <span>
            <span className={styles.done} style={{ width: `${Math.min(1, Math.max(0, ratio)) * 100}%` }} />
          </span>
        )}
      </div>
      {steps ? `${Math.round(ratio * 100)}%` : `${formatNumber(Math.floor(current))}/${formatNumber(Math.floor(max))}`}
    </div>
  )
}
