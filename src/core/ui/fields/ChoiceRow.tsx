import type { ReactNode } from 'react'
import { Icon } from '../pictures/Icon'
import { TapArea } from '../TapArea'
import styles from './ChoiceRow.module.css'

interface Props {
  children: ReactNode
  selected: boolean
  onClick: () => void
  /** one: a tick at the chosen row. radio, box: a mark at every row, for one or for several choices. */
  mark?: 'one' | 'radio' | 'box'
  disabled?: boolean
  /** Makes it a card that begins with this. */
  picture?: ReactNode
  /** One of several choices, of which too few are made. */
  invalid?: boolean
  /** Under this name analytics count its taps. */
  name?: string
  /** From `tapsAbout`. */
  'data-about'?: string
  'data-key'?: string
}

const marks = {
  one: { role: 'radio', on: 'core/check', off: null },
  radio: { role: 'radio', on: 'core/radio_selected', off: 'core/radio_unselected' },
  box: { role: 'checkbox', on: 'core/check_selected', off: 'core/check_unselected' },
} as const

/** A row of a list to choose from. */
export function ChoiceRow({ children, selected, mark = 'one', picture, invalid, ...button }: Props) {
  const { role, on, off } = marks[mark]
  const icon = selected ? on : off
  const told = { role, 'aria-checked': selected, 'aria-invalid': invalid || undefined }
  return (
    <TapArea {...told} className={`${styles.row} ${picture ? styles.card : ''}`} {...button}>
      {picture && <div className={styles.picture}>{picture}</div>}
      <span>{children}</span>
      {icon && <Icon name={icon} />}
    </TapArea>
  )
}
