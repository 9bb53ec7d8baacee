import type { ReactNode } from 'react'
import styles from './Card.module.css'

interface Props {
  children: ReactNode
  className?: string
  /** Makes the whole card one button. */
  onClick?: () => void
  /** Under this name analytics count its taps. */
  name?: string
  /** From `tapsAbout`. */
  'data-about'?: string
}

export const Card = ({ className = '', onClick, name, children, ...rest }: Props) =>
  onClick ? (
    <button
      type="button"
      name={name}
      className={`${styles.card} ${styles.tap} ${className}`}
      onClick={onClick}
      {...rest}
    >
      {children}
    </button>
  ) : (
    <div className={`${styles.card} ${className}`} {...rest}>
      {children}
    </div>
  )
