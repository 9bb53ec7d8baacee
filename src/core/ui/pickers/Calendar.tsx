import { DayPicker } from 'react-day-picker'
import { de } from 'react-day-picker/locale/de'
import { Icon } from '../pictures/Icon'
import styles from './Calendar.module.css'

interface Props {
  value: Date | null
  onChange: (day: Date) => void
  firstDate?: Date
  lastDate?: Date
  'data-key'?: string
}

const day = 24 * 3600 * 1000

const chevrons = {
  left: 'core/back_icon',
  right: 'core/arrow_right_small',
  up: 'core/arrow_up_small',
  down: 'core/arrow_down_small',
} as const

const Chevron = ({ orientation = 'left' }: { orientation?: keyof typeof chevrons }) => (
  <Icon name={chevrons[orientation]} size={20} />
)

/** A month at a time; month and year can be chosen from the phone's own lists. */
export function Calendar({ value, onChange, firstDate = new Date(1970, 0, 1), lastDate, ...rest }: Props) {
  const last = lastDate ?? new Date(Date.now() + 36_500 * day)
  return (
    <DayPicker
      data-quick
      {...rest}
      mode="single"
      required
      locale={de}
      captionLayout="dropdown"
      navLayout="after"
      fixedWeeks
      startMonth={firstDate}
      endMonth={last}
      disabled={{ before: firstDate, after: last }}
      selected={value ?? undefined}
      defaultMonth={value ?? (last < new Date() ? last : undefined)}
      onSelect={onChange}
      components={{ Chevron }}
      classNames={styles}
    />
  )
}
