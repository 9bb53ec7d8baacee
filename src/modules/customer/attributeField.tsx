import { isoDate } from '../../core/format/dates'
import type { VyrAttributeDatabaseModel } from '../../core/reference/attributes'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { DateField } from '../../core/ui/fields/DateField'
import { Field } from '../../core/ui/fields/field'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { TextField } from '../../core/ui/fields/TextField'

/** Reads a date as back ends keep it in an attribute. A day too many is the first of the next month. */
export const parseAttributeDate = (text: string | null | undefined) => read(/^(\d+)-(\d+)-(\d+)/, text)
export const parseAttributeDateTime = (text: string | null | undefined) =>
  read(/^(\d+)-(\d+)-(\d+) (\d+):(\d+):(\d+)/, text)

function read(pattern: RegExp, text: string | null | undefined) {
  const parts = pattern
    .exec(text ?? '')
    ?.slice(1)
    .map(Number)
  if (!parts) return null
  const [year, month, day, ...time] = parts as [number, number, number, ...number[]]
  return new Date(year, month - 1, day, ...time)
}

const timeOf = (date: Date) => date.toTimeString().slice(0, 8)

/** Asks the member for something that the programme has added to his data, such as his licence plate. */
export function attributeField(attribute: VyrAttributeDatabaseModel, stored: string | null) {
  const options = { optional: !attribute.mandatory }
  const label = attribute.name ?? ''
  const validators = services.get(FormValidators)
  if (attribute.valueType === 'D' || attribute.valueType === 'C') {
    const withTime = attribute.valueType === 'C'
    const parse = withTime ? parseAttributeDateTime : parseAttributeDate
    const field = new Field(parse(stored), validators.date(options))
    return {
      view: <DateField label={label} field={field} withTime={withTime} />,
      /** As the back end takes it; null clears it. */
      value: () => field.value && [isoDate(field.value), withTime && timeOf(field.value)].filter(Boolean).join(' '),
    }
  }
  const field = new Field(
    stored ?? '',
    validators.pattern(attribute.regex, options, () => t('core.validation.attribute')),
  )
  return { view: <TextField label={label} field={field} maxLength={2000} />, value: () => field.value || null }
}
