import { type ReactNode, useId } from 'react'
import { Icon } from '../Icon'
import styles from './FieldFrame.module.css'

export interface FieldFrameProps {
  label?: string
  prefix?: ReactNode
  suffix?: ReactNode
}

/** What the control inside the frame needs, so that it is read out together with its label and its message. */
export interface Described {
  id: string
  'aria-invalid': boolean
  'aria-describedby': string
}

interface Props extends FieldFrameProps {
  message: string | null
  /** The message stands elsewhere, such as in a list of rules. */
  told?: boolean
  /** Such as the number of characters typed. */
  note?: ReactNode
  children: (described: Described) => ReactNode
}

/** The look of every field: its label above it, what is wrong under it. */
export function FieldFrame({ label, prefix, suffix, message, told = false, note, children }: Props) {
  const id = useId()
  return (
    <div className={styles.field}>
      {label && <label htmlFor={id}>{label}</label>}
      <div className={styles.box} data-wrong={message !== null}>
        {prefix}
        {children({ id, 'aria-invalid': message !== null, 'aria-describedby': `${id}-message` })}
        {suffix}
      </div>
      <div className={styles.below}>
        <p id={`${id}-message`} aria-live="polite">
          {message && !told && (
            <>
              <Icon name="core/check_small_error" size={16} />
              {message}
            </>
          )}
        </p>
        {note}
      </div>
    </div>
  )
}
