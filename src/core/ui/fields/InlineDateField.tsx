import { formatDate } from '../../format/dates'
import { Calendar } from '../pickers/Calendar'
import { FieldFrame } from './FieldFrame'
import type { Field } from './field'
import { useField } from './useField'

interface Props {
  field: Field<Date | null>
  label: string
  firstDate: Date
  lastDate: Date
}

/** A date with its calendar in view, for a sheet that asks for nothing else. It brings the calendar's code along. */
export function InlineDateField({ field, label, ...bounds }: Props) {
  useField(field)
  const { value, message } = field
  return (
    <div>
      <FieldFrame label={label} message={message}>
        {(described) => <input readOnly value={value ? formatDate(value) : ''} {...described} />}
      </FieldFrame>
      <Calendar
        value={value}
        onChange={(day) => {
          field.value = day
        }}
        {...bounds}
      />
    </div>
  )
}
