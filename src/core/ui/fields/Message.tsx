import { Icon } from '../pictures/Icon'
import styles from './Message.module.css'

/** What is wrong with a field. It is always there, so that a screen reader hears the text come. */
export const Message = ({ id, children }: { id?: string; children: string | null }) => (
  <p id={id} aria-live="polite" className={styles.message}>
    {children && (
      <>
        <Icon name="core/check_small_error" size={16} />
        {children}
      </>
    )}
  </p>
)
