import styles from './Spinner.module.css'

/** Over a screen whose action is running; it shows only when that takes long. */
export const Spinner = () => (
  <div className={styles.veil} role="status" aria-busy="true">
    <div className={styles.ring} />
  </div>
)
