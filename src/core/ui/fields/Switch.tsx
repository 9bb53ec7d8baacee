import { useViewKey } from '../viewKey'
import type { Field } from './field'
import styles from './Switch.module.css'
import { useField } from './useField'

interface Props {
  id?: string
  field: Field<boolean>
  /** The words beside it, where it has none of its own row. */
  label?: string
  disabled?: boolean
  /** Under this name analytics count its changes. */
  name?: string
  /** What stands for it in its key, where that isn't its name. */
  view?: string
  'data-key'?: string
  'aria-describedby'?: string
}

export function Switch({ id, field, label, disabled, name, view = name, ...rest }: Props) {
  useField(field)
  const key = useViewKey(view)
  return (
    <input
      id={id}
      type="checkbox"
      role="switch"
      className={styles.switch}
      aria-checked={field.value}
      aria-label={label}
      aria-invalid={field.message !== null}
      name={name}
      data-key={key}
      {...rest}
      disabled={disabled}
      checked={field.value}
      onChange={({ target }) => {
        field.value = target.checked
      }}
    />
  )
}
