import { formatDate, formatDateTime } from '../../format/dates'
import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'
import { datePicker, dateTimePicker } from '../pickers/sheets'
import type { Field } from './field'
import { PickerField } from './PickerField'

interface Props {
  field: Field<Date | null>
  label: string
  question?: string | null
  hint?: string | false
  /** Stands over the calendar instead of the label. */
  title?: string
  withTime?: boolean
  /** It may be a day of the years to come, too. */
  anyDay?: boolean
  disabled?: boolean
  name?: string
  'data-key'?: string
}

/** The days that a member can have been born on, or have done something. */
export const usualDates = () => ({
  firstDate: new Date(1900, 0, 1),
  lastDate: new Date(new Date().getFullYear(), 11, 31),
})

export const DateField = ({ title, withTime = false, anyDay = false, ...field }: Props) => (
  <PickerField
    {...field}
    icon="core/calendar_icon"
    text={withTime ? formatDateTime : formatDate}
    choose={(initialDate, clearable) =>
      services.get(NavigationService).showSheet(withTime ? dateTimePicker : datePicker, {
        title: title ?? field.label,
        clearable,
        initialDate,
        ...usualDates(),
        ...(anyDay && { lastDate: undefined }),
      })
    }
  />
)
