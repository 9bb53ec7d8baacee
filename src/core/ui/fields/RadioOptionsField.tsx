import { useViewKey } from '../viewKey'
import { ChoiceRow } from './ChoiceRow'
import type { Field } from './field'
import { Message } from './Message'
import { useField } from './useField'

interface Props<T> {
  field: Field<T | null>
  options: readonly { value: T; label: string }[]
  /** For those who can't see what the rows belong to. */
  label: string
  name?: string
  /** What stands for all of it in its key. */
  view?: string
}

/** All choices in view. A second tap on the chosen one takes it back. */
export function RadioOptionsField<T extends string | number | boolean>({
  field,
  options,
  label,
  name,
  view,
}: Props<T>) {
  useField(field)
  const key = useViewKey(view)
  return (
    <div data-key={key} role="radiogroup" aria-label={label} aria-invalid={field.message !== null}>
      {options.map(({ value, label }) => (
        <ChoiceRow
          key={String(value)}
          mark="radio"
          name={name}
          selected={field.value === value}
          onClick={() => {
            field.value = field.value === value ? null : value
          }}
        >
          {label}
        </ChoiceRow>
      ))}
      <Message>{field.message}</Message>
    </div>
  )
}
