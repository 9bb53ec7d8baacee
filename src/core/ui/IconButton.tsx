import styles from './IconButton.module.css'
import { Icon, type IconName } from './pictures/Icon'
import { TapArea, type TapAreaProps } from './TapArea'

interface Props extends TapAreaProps {
  icon: IconName
  /** What it does, for those who can't see the icon. */
  label: string
  /** round: on a quiet circle. soft: on a blue one, for sheets. floating: over a picture or a map. */
  look?: 'plain' | 'round' | 'soft' | 'floating'
  /** How many things wait behind it; nothing for none. */
  badge?: number
  size?: number
}

export const IconButton = ({ icon, label, look = 'plain', badge = 0, size = 24, className = '', ...rest }: Props) => (
  <TapArea
    className={`${styles.button} ${styles[look]} ${className}`}
    aria-label={badge > 0 ? `${label} ${badge}` : label}
    {...rest}
  >
    <span className={styles.face}>
      <Icon name={icon} size={size} />
      {badge > 0 && (
        <span className={styles.badge} aria-hidden>
          {badge}
        </span>
      )}
    </span>
  </TapArea>
)
