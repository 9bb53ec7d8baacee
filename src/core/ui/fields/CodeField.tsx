import { useEffect, useEffectEvent, useId } from 'react'
import { watchReceivedCodes } from '../../device/receivedCode'
import { usePrivacyScreen } from '../screens/phoneHooks'
import { useViewKey } from '../viewKey'
import styles from './CodeField.module.css'
import type { Field } from './field'
import { Message } from './Message'
import { useField } from './useField'

interface Props {
  field: Field<string>
  /** For those who can't see what the cells are for. */
  label: string
  /** The last digit is in. */
  onComplete?: (code: string) => void
  name?: string
}

const length = 6

/** The cells of a one-time code: one input lies over them, so that the phone can fill in the code it received. */
export function CodeField({ field, label, onComplete, name }: Props) {
  useField(field)
  usePrivacyScreen()
  const key = useViewKey(name)
  const message = useId()
  const take = (typed: string) => {
    const code = typed.replace(/\D/g, '').slice(0, length)
    const complete = code.length === length && code !== field.value
    field.value = code
    if (complete) onComplete?.(code)
  }
  const takeReceived = useEffectEvent(take)
  useEffect(() => watchReceivedCodes(length, (code) => takeReceived(code)), [])
  return (
    <div>
      <div className={styles.code}>
        <input
          aria-label={label}
          aria-invalid={field.message !== null}
          aria-describedby={message}
          name={name}
          data-key={key}
          inputMode="numeric"
          autoComplete="one-time-code"
          // biome-ignore lint/a11y/noAutofocus: phones offer the code from a message only where the focus is
          autoFocus
          value={field.value}
          // After a refused code, the next one is typed over it.
          onFocus={({ target }) => target.select()}
          onChange={({ target }) => take(target.value)}
        />
        {Array.from({ length }, (_, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
          <span key={at} aria-hidden="true" data-current={at === Math.min(field.value.length, length - 1)}>
            {field.value[at] && <b>{field.value[at]}</b>}
          </span>
        ))}
      </div>
      <Message id={message}>{field.message}</Message>
    </div>
  )
}
