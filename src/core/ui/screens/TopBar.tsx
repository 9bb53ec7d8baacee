import type { ReactNode } from 'react'
import { type TextKey, t } from '../../translations/texts'
import { BackButton } from '../BackButton'
import { Button } from '../Button'
import { CloseButton } from '../CloseButton'
import styles from './TopBar.module.css'

interface Props {
  title: string
  subtitle?: string
  /**
   * start: the title stands large beside the way back. In place of that, close has a cross at the end, and cancel its
   * word.
   */
  look?: 'start' | 'close' | { cancel: TextKey }
  back?: () => void
  actions?: ReactNode
  /** Stands under the title, such as tabs. */
  children?: ReactNode
}

export const TopBar = ({ title, subtitle, look, back, actions, children }: Props) => (
  <header className={styles.bar}>
    <div className={`${styles.row} ${look === 'start' ? styles.start : ''}`}>
      <div className={styles.side}>
        {back && typeof look === 'object' && (
          <Button look="text" small name="cancel_button" onClick={back}>
            {t(look.cancel)}
          </Button>
        )}
        {back && look !== 'close' && typeof look !== 'object' && <BackButton back={back} />}
      </div>
      {title && (
        <h1>
          {title}
          {subtitle && <small>{subtitle}</small>}
        </h1>
      )}
      <div className={styles.side}>
        {actions}
        {back && look === 'close' && <CloseButton close={back} />}
      </div>
    </div>
    {children}
  </header>
)
