import { useEffect } from 'react'
import { t } from '../translations/texts'
import styles from './Spinner.module.css'
import { announce } from './screens/announcements'
import { TapArea } from './TapArea'

interface Props {
  /** There is nothing under it to dim. */
  alone?: boolean
  /** After a while the member may go on without what he waits for: at the till he needs his card. */
  back?: () => void
  /** What runs, and what he should do meanwhile. */
  text?: string
}

/** Over a screen whose action is running. It takes no taps from the start, and shows when that takes long. */
export function Spinner({ alone = false, back, text }: Props) {
  // Those who can't see it hear what to do at once, and that they wait when that takes long.
  useEffect(() => {
    const timer = setTimeout(() => announce(text ?? t('core.snackbars.slow.message')), text ? 100 : 1000)
    return () => clearTimeout(timer)
  }, [text])
  return (
    <div className={`${styles.veil} ${alone ? styles.alone : ''}`} role="status" aria-busy="true">
      <div className={styles.box}>
        <Ring size={56} />
        {text && <p className={styles.text}>{text}</p>}
        {back && (
          <TapArea className={styles.back} data-key="loading_back_button" onClick={back}>
            {t('core.common.back')}
          </TapArea>
        )}
      </div>
    </div>
  )
}

/** Turns while something runs; as large as the text around it, unless it is told a size. */
export const Ring = ({ size = '1.5em' }: { size?: number | string }) => (
  <span className={styles.ring} style={{ width: size, height: size }} />
)
