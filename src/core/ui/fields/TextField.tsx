import type { InputHTMLAttributes } from 'react'
import { FieldFrame, type FieldFrameProps } from './FieldFrame'
import type { Field } from './field'
import { caretAfter, maskDigits } from './maskDigits'
import styles from './TextField.module.css'
import { useField } from './useField'

/** Which keyboard comes up, and what the phone offers to fill in. */
const kinds = {
  text: { type: 'text' },
  name: { type: 'text', autoCapitalize: 'words', spellCheck: false },
  email: { type: 'email', autoComplete: 'email', autoCapitalize: 'none', spellCheck: false },
  phone: { type: 'tel', autoComplete: 'tel' },
  /** Digits alone, such as a card number. */
  digits: { type: 'text', inputMode: 'numeric', autoComplete: 'off' },
  decimal: { type: 'text', inputMode: 'decimal', autoComplete: 'off' },
  search: { type: 'search', autoComplete: 'off', spellCheck: false },
} as const satisfies Record<string, InputHTMLAttributes<HTMLInputElement>>

export interface TextFieldProps
  extends FieldFrameProps,
    Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange' | 'prefix' | 'type'> {
  field: Field<string>
  kind?: keyof typeof kinds
  /** How digits are grouped, such as "0000 0000": the field's value has the groups too. */
  mask?: string
  /** Puts what has been typed right, such as a decimal sign; null refuses it. */
  shape?: (typed: string) => string | null
  /** More than one makes it a field for longer texts, which grows up to `maxLines`. */
  lines?: number
  maxLines?: number
  /** Shows how much has been typed of `maxLength`. */
  counter?: boolean
}

export function TextField({
  field,
  label,
  question,
  hint,
  prefix,
  suffix,
  kind = 'text',
  mask,
  shape,
  lines = 1,
  maxLines = lines,
  counter,
  ...input
}: TextFieldProps) {
  useField(field)
  const { value, message } = field
  const shared = {
    value,
    onBlur: () => field.left(),
    onChange: ({ target }: { target: HTMLInputElement | HTMLTextAreaElement }) => {
      if (mask) typeMasked(field, mask, target)
      else if (kind === 'digits') field.value = target.value.replace(/\D/g, '')
      else field.value = (shape ? shape(target.value) : target.value) ?? value
    },
  }
  const note = counter && (
    <span className={styles.counter}>
      {value.length}/{input.maxLength}
    </span>
  )
  return (
    <FieldFrame
      name={input.name}
      label={label}
      question={question}
      hint={hint}
      prefix={prefix}
      suffix={suffix}
      message={message}
      note={note}
    >
      {(described) =>
        lines > 1 ? (
          <textarea
            rows={lines}
            style={{ minHeight: `calc(${lines}lh + 24px)`, maxHeight: `calc(${maxLines}lh + 24px)` }}
            aria-label={input['aria-label']}
            maxLength={input.maxLength}
            placeholder={input.placeholder}
            readOnly={input.readOnly}
            disabled={input.disabled}
            {...described}
            {...shared}
          />
        ) : (
          <input {...kinds[kind]} {...described} {...input} {...shared} />
        )
      }
    </FieldFrame>
  )
}

function typeMasked(field: Field<string>, mask: string, target: HTMLInputElement | HTMLTextAreaElement) {
  const digits = target.value.slice(0, target.selectionStart ?? undefined).replace(/\D/g, '').length
  field.value = maskDigits(target.value, mask)
  // What is put in place of the typed text would move the caret to its end.
  const at = caretAfter(digits, field.value)
  requestAnimationFrame(() => document.activeElement === target && target.setSelectionRange(at, at))
}
