import type { ReactNode } from 'react'
import styles from './PageSheet.module.css'

interface Props {
  /** What lies over the sheet, such as a picture. */
  above: ReactNode
  className?: string
  children: ReactNode
}

/**
 * A page whose lower part is a sheet, which goes on in the panel at the foot. With large text both parts scroll as one, so
 * that neither covers the other.
 */
export const PageSheet = ({ above, className = '', children }: Props) => (
  <div className={styles.page}>
    <div className={styles.above}>{above}</div>
    <div className={`${styles.sheet} ${className}`}>{children}</div>
  </div>
)
