import { useId } from 'react'
import { Icon, type IconName } from '../pictures/Icon'
import { TapArea } from '../TapArea'
import { FieldFrame } from './FieldFrame'
import type { Field } from './field'
import styles from './PickerField.module.css'
import { useField } from './useField'

export interface PickerFieldProps<T> {
  field: Field<T | null>
  label: string
  question?: string | null
  hint?: string | false
  text: (value: T) => string | null
  /** Asks the member: null takes the value back, undefined leaves it. Only one that may be missing is `clearable`. */
  choose: (value: T | null, clearable: boolean) => Promise<T | null | undefined>
  icon?: IconName
  disabled?: boolean
  /** What stands for it in its key, such as "city_field". */
  name?: string
  /** Its whole key, where that doesn't begin with the page's. */
  'data-key'?: string
}

/** A field whose value is chosen in a sheet. */
export function PickerField<T>({
  field,
  label,
  question,
  hint,
  text,
  choose,
  icon = 'core/arrow_down_small',
  disabled,
  name,
  ...rest
}: PickerFieldProps<T>) {
  useField(field)
  const labelId = useId()
  const open = async () => {
    const chosen = await choose(field.value, field.value !== null && (field.validator?.optional ?? true))
    if (chosen !== undefined) field.value = chosen
    field.left()
  }
  return (
    <FieldFrame
      name={name}
      label={label}
      question={question}
      hint={hint}
      labelId={labelId}
      message={field.message}
      suffix={<Icon name={icon} size={20} />}
    >
      {({ id, name: _, ...described }) => (
        <TapArea
          id={id}
          aria-labelledby={`${labelId} ${id}`}
          aria-haspopup="dialog"
          className={styles.value}
          onClick={open}
          {...described}
          disabled={disabled}
          {...rest}
        >
          {field.value !== null && text(field.value)}
        </TapArea>
      )}
    </FieldFrame>
  )
}
