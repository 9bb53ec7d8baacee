import type { ReactNode } from 'react'
import styles from './DoneNote.module.css'
import { Icon, type IconName } from './pictures/Icon'

interface Props {
  icon?: IconName
  children: ReactNode
  'data-key'?: string
}

/** Stands where a button was: what it would do is done. */
export const DoneNote = ({ icon = 'core/check_small', children, ...rest }: Props) => (
  <p className={styles.done} {...rest}>
    <Icon name={icon} size={18} />
    {children}
  </p>
)
