import styles from './ExpandArrow.module.css'
import { Icon } from './pictures/Icon'

/** Points down at what can open, and up when it is open. */
export const ExpandArrow = ({ expanded, size }: { expanded: boolean; size?: number }) => (
  <span className={styles.arrow} data-expanded={expanded}>
    <Icon name="core/arrow_down_small" size={size} />
  </span>
)
