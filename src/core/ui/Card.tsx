import type { ReactNode } from 'react'
import styles from './Card.module.css'
import { TapArea } from './TapArea'

interface Props {
  children: ReactNode
  className?: string
  /** Makes the whole card one button. */
  onClick?: () => void
  /** Under this name analytics count its taps. */
  name?: string
  'data-key'?: string
  /** From `tapsAbout`. */
  'data-about'?: string
  /** For one of several to choose from. */
  'aria-pressed'?: boolean
  'aria-disabled'?: boolean
}

export const Card = ({ className = '', onClick, name, children, ...rest }: Props) =>
  onClick ? (
    <TapArea name={name} className={`${styles.card} ${styles.tap} ${className}`} onClick={onClick} {...rest}>
      {children}
    </TapArea>
  ) : (
    <div className={`${styles.card} ${className}`} {...rest}>
      {children}
    </div>
  )
