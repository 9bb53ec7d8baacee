import type { ReactNode } from 'react'
import styles from './PageSheet.module.css'

interface Props {
  /** What lies over the sheet, such as a picture. */
  above: ReactNode
  /** Of the sheet. */
  className?: string
  children: ReactNode
  'data-key'?: string
}

/**
 * A page whose lower part is a sheet, which goes on in the panel at the foot. With large text both parts scroll as one, so
 * that neither covers the other.
 */
export const PageSheet = ({ above, className = '', children, ...page }: Props) => (
  <div className={styles.page} {...page}>
    <div className={styles.above}>{above}</div>
    <div className={`${styles.sheet} ${className}`}>{children}</div>
  </div>
)
