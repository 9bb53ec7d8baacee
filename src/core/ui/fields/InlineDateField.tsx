import { formatDate, formatDateTime } from '../../format/dates'
import { DateTimeChoice } from '../pickers/DateTimeChoice'
import { FieldFrame } from './FieldFrame'
import type { Field } from './field'
import { useField } from './useField'

interface Props {
  field: Field<Date | null>
  label: string
  withTime?: boolean
  firstDate: Date
  lastDate: Date
}

/** A date with its calendar in view, for a sheet that asks for nothing else. It brings the calendar's code along. */
export function InlineDateField({ field, label, ...choice }: Props) {
  useField(field)
  const { value, message } = field
  const written = value && (choice.withTime ? formatDateTime : formatDate)(value)
  return (
    <div>
      <FieldFrame label={label} message={message}>
        {(described) => <input readOnly value={written ?? ''} {...described} />}
      </FieldFrame>
      <DateTimeChoice
        value={value}
        onChange={(chosen) => {
          field.value = chosen
        }}
        {...choice}
      />
    </div>
  )
}
