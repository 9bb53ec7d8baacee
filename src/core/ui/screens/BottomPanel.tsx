import type { ReactNode } from 'react'
import styles from './BottomPanel.module.css'

/** At the foot of a screen or a sheet, for what to do next. Stays in view while the content above it scrolls. */
export const BottomPanel = ({ children }: { children: ReactNode }) => (
  <div className={styles.panel} data-foot>
    {children}
  </div>
)
