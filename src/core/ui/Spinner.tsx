import styles from './Spinner.module.css'

/**
 * Over a screen whose action is running. It takes no taps from the start, and shows when that takes long. `alone`: there
 * is nothing under it to dim.
 */
export const Spinner = ({ alone = false }: { alone?: boolean }) => (
  <div className={`${styles.veil} ${alone ? styles.alone : ''}`} role="status" aria-busy="true">
    <div className={styles.box}>
      <Ring size={56} />
    </div>
  </div>
)

/** Turns while something runs; as large as the text around it, unless it is told a size. */
export const Ring = ({ size = '1.5em' }: { size?: number | string }) => (
  <span className={styles.ring} style={{ width: size, height: size }} />
)
