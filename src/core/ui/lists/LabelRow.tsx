import type { ReactNode } from 'react'
import { Icon, type IconName } from '../pictures/Icon'
import { TapArea } from '../TapArea'
import { useViewKey } from '../viewKey'
import styles from './LabelRow.module.css'

interface Props {
  label: string
  /** What it is now; one that can't be changed is paler. */
  value?: ReactNode
  icon?: IconName | ReactNode
  /** How many things wait behind it. */
  count?: number
  /** Opens it, or lets the member change it. */
  onClick?: () => void
  /** The value is a warning, or its tap takes something away. */
  alert?: boolean
  /** Under this name analytics count its taps. */
  name?: string
  /** What stands for it in its key, where that isn't its name. */
  view?: string
}

/** A row of a menu or of a list of facts. */
export function LabelRow({ label, value, icon, count = 0, onClick, alert, ...named }: Props) {
  const key = useViewKey(named.view)
  const content = (
    <>
      {typeof icon === 'string' ? <Icon name={icon as IconName} /> : icon}
      <span className={styles.words}>
        <span className={styles.label}>{label}</span>
        {value && (
          <span className={styles.value} data-alert={alert}>
            {value}
          </span>
        )}
      </span>
      {count > 0 && <span className={styles.count}>{count}</span>}
      {onClick && <Icon name="core/arrow_right_small" size={16} />}
    </>
  )
  return onClick ? (
    <TapArea {...named} className={styles.row} onClick={onClick}>
      {content}
    </TapArea>
  ) : (
    <div className={styles.row} data-key={key}>
      {content}
    </div>
  )
}
