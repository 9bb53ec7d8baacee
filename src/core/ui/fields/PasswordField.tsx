import { useId, useState } from 'react'
import { t } from '../../translations/texts'
import { Icon } from '../pictures/Icon'
import { usePrivacyScreen } from '../screens/phoneHooks'
import { FieldFrame } from './FieldFrame'
import type { SecretField } from './field'
import { requiredRule } from './fieldValidator'
import styles from './PasswordField.module.css'
import { useField } from './useField'

interface Props {
  field: SecretField
  label: string
  /** Tells the phone whether to fill in the password or to propose and keep a new one. */
  autoComplete: 'current-password' | 'new-password' | 'cc-csc' | 'off'
  /** Lists under the field what makes a good password, and ticks off what is met. */
  showPolicyChecklist?: boolean
  /** For a secret that is a number, such as a card's code. */
  inputMode?: 'text' | 'numeric'
  maxLength?: number
  placeholder?: string
  autoFocus?: boolean
  name?: string
}

export function PasswordField({ field, showPolicyChecklist = false, label, ...input }: Props) {
  useField(field)
  usePrivacyScreen()
  const [visible, setVisible] = useState(false)
  const id = useId()
  const rules = showPolicyChecklist ? rulesOf(field) : []
  // Those who can't see the marks hear with the field what it still lacks.
  const lacking = rules.flatMap((rule, at) => (rule.check(field.value) ? [] : `${id}-${at}`))
  const toggle = (
    <button
      type="button"
      className={styles.toggle}
      aria-label={t('core.common.show_characters')}
      aria-pressed={visible}
      onClick={() => setVisible(!visible)}
    >
      <Icon name={visible ? 'core/password_hide' : 'core/password_show'} />
    </button>
  )
  return (
    <div>
      <FieldFrame name={input.name} label={label} suffix={toggle} message={field.message} told={showPolicyChecklist}>
        {(described) => (
          <input
            type={visible ? 'text' : 'password'}
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            value={field.value}
            onChange={({ target }) => {
              field.value = input.inputMode === 'numeric' ? target.value.replace(/\D/g, '') : target.value
            }}
            onBlur={() => field.left()}
            {...described}
            {...input}
            aria-describedby={[described['aria-describedby'], ...lacking].join(' ')}
          />
        )}
      </FieldFrame>
      {showPolicyChecklist && <Checklist id={id} rules={rules} value={field.value} />}
    </div>
  )
}

function rulesOf({ value, validator }: SecretField) {
  if (validator?.rules.length) return validator.rules
  return validator && !validator.optional && !value ? [requiredRule] : []
}

function Checklist({ id, rules, value }: { id: string; rules: ReturnType<typeof rulesOf>; value: string }) {
  return (
    <ul className={styles.rules}>
      {rules.map((rule, at) => {
        const state = !value
          ? 'core/check_small_disabled'
          : rule.check(value)
            ? 'core/check_small'
            : 'core/check_small_error'
        return (
          <li key={rule.message()} id={`${id}-${at}`} data-state={state}>
            <Icon name={state} />
            {rule.message()}
          </li>
        )
      })}
    </ul>
  )
}
