import { type ReactNode, useId } from 'react'
import { useViewKey } from '../viewKey'
import styles from './FieldFrame.module.css'
import { Message } from './Message'

export interface FieldFrameProps {
  label?: string
  /** Read out before the label, which alone doesn't say what is asked. */
  question?: string | null
  /** How to fill it in. It gives way to what is wrong. */
  hint?: string | false
  prefix?: ReactNode
  suffix?: ReactNode
}

/** What the control inside the frame needs, so that it is read out together with its label and its message. */
interface Described {
  id: string
  name: string | undefined
  'data-key': string | undefined
  'aria-invalid': boolean
  'aria-describedby': string
}

interface Props extends FieldFrameProps {
  /** For a control that must name its label itself. */
  labelId?: string
  message: string | null
  /** The control's, such as "email_field". */
  name?: string
  /** The message stands elsewhere, such as in a list of rules. */
  told?: boolean
  /** Such as the number of characters typed. */
  note?: ReactNode
  children: (described: Described) => ReactNode
}

/** The look of every field: its label above it, what is wrong under it. */
export function FieldFrame({
  label,
  question,
  labelId,
  hint,
  prefix,
  suffix,
  message,
  told = false,
  note,
  name,
  children,
}: Props) {
  const id = useId()
  const key = useViewKey(name)
  const hinted = !!hint && message === null
  return (
    <div className={styles.field}>
      {label && (
        <label id={labelId} htmlFor={id}>
          {question && <span className="unseen">{question} </span>}
          {label}
        </label>
      )}
      <div className={styles.box} data-wrong={message !== null}>
        {prefix}
        {children({
          id,
          name,
          'data-key': key,
          'aria-invalid': message !== null,
          'aria-describedby': hinted ? `${id}-message ${id}-hint` : `${id}-message`,
        })}
        {suffix}
      </div>
      <div className={styles.below}>
        <Message id={`${id}-message`}>{told ? null : message}</Message>
        {note}
      </div>
      {hinted && (
        <p id={`${id}-hint`} className={styles.hint}>
          {hint}
        </p>
      )}
    </div>
  )
}
