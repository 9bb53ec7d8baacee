import type { ReactNode } from 'react'
import { BackButton } from './BackButton'
import { CloseButton } from './CloseButton'
import styles from './TopBar.module.css'

interface Props {
  title: string
  /** start: the title stands large beside the way back. close: a cross at the end takes the place of the way back. */
  look?: 'start' | 'close'
  back?: () => void
  actions?: ReactNode
  /** Stands under the title, such as tabs. */
  children?: ReactNode
}

export const TopBar = ({ title, look, back, actions, children }: Props) => (
  <header className={styles.bar}>
    <div className={`${styles.row} ${look === 'start' ? styles.start : ''}`}>
      <div className={styles.side}>{back && look !== 'close' && <BackButton back={back} />}</div>
      {title && <h1>{title}</h1>}
      <div className={styles.side}>
        {actions}
        {back && look === 'close' && <CloseButton close={back} />}
      </div>
    </div>
    {children}
  </header>
)
