import { type ReactNode, useId } from 'react'
import { Ring } from '../Spinner'
import type { Field } from './field'
import { Message } from './Message'
import { Switch } from './Switch'
import styles from './SwitchRow.module.css'
import { useField } from './useField'

interface Props {
  field: Field<boolean>
  /** What it switches; a tap on it switches too. */
  children: ReactNode
  /** The change is on its way to the back end. */
  busy?: boolean
  disabled?: boolean
  align?: 'start' | 'center'
  name?: string
  /** What stands for it in its key, where that isn't its name. */
  view?: string
  'data-key'?: string
}

export function SwitchRow({ field, children, busy, disabled, align = 'center', ...named }: Props) {
  useField(field)
  const id = useId()
  return (
    <div>
      {/* By its id: the first button among the words would take the label for its own. */}
      <label htmlFor={id} className={styles.row} style={{ alignItems: align }}>
        <span className={styles.text}>{children}</span>
        <span className={styles.control} data-busy={busy}>
          <Switch id={id} aria-describedby={`${id}-message`} field={field} disabled={busy || disabled} {...named} />
          {busy && <Ring size={24} />}
        </span>
      </label>
      <Message id={`${id}-message`}>{field.message}</Message>
    </div>
  )
}
