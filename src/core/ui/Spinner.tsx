import { t } from '../translations/texts'
import styles from './Spinner.module.css'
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
export const Spinner = ({ alone = false, back, text }: Props) => (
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

/** Turns while something runs; as large as the text around it, unless it is told a size. */
export const Ring = ({ size = '1.5em' }: { size?: number | string }) => (
  <span className={styles.ring} style={{ width: size, height: size }} />
)
