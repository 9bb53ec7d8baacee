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
  /** Under this name analytics count its taps. */
  name?: string
  /** From `tapsAbout`. */
  'data-about'?: string
}

const marks = {
  one: { role: 'radio', on: 'core/check', off: null },
  radio: { role: 'radio', on: 'core/radio_selected', off: 'core/radio_unselected' },
  box: { role: 'checkbox', on: 'core/check_selected', off: 'core/check_unselected' },
} as const

/** A row of a list to choose from. */
export function ChoiceRow({ children, selected, mark = 'one', ...button }: Props) {
  const { role, on, off } = marks[mark]
  const icon = selected ? on : off
  const told = { role, 'aria-checked': selected }
  return (
    <TapArea {...told} className={styles.row} {...button}>
      <span>{children}</span>
      {icon && <Icon name={icon} />}
    </TapArea>
  )
}
