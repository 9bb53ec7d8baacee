import { Icon } from '../pictures/Icon'
import { FieldFrame } from './FieldFrame'
import type { Field } from './field'
import styles from './SelectField.module.css'
import { useField } from './useField'

interface Props<T> {
  field: Field<T>
  options: readonly { value: T; label: string }[]
  label: string
  /** Under this name analytics count its changes. */
  name?: string
}

/** A few choices in the phone's own list. For many, or for those that must be loaded, there is `PickerField`. */
export function SelectField<T extends string | number | null>({ field, options, label, ...select }: Props<T>) {
  useField(field)
  return (
    <FieldFrame
      name={select.name}
      label={label}
      message={field.message}
      suffix={<Icon name="core/arrow_down_small" size={20} />}
    >
      {(described) => (
        <select
          {...described}
          {...select}
          className={styles.select}
          value={options.findIndex(({ value }) => value === field.value)}
          onBlur={() => field.left()}
          onChange={({ target }) => {
            field.value = options[Number(target.value)]!.value
          }}
        >
          {options.map(({ value, label }, at) => (
            <option key={String(value)} value={at}>
              {label}
            </option>
          ))}
        </select>
      )}
    </FieldFrame>
  )
}
