import { useState } from 'react'
import { type TextKey, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { CodeField } from '../../core/ui/fields/CodeField'
import { FormView } from '../../core/ui/fields/FormView'
import { Field } from '../../core/ui/fields/field'
import { FieldValidator, text } from '../../core/ui/fields/fieldValidator'
import type { Form } from '../../core/ui/fields/form'
import { Logo } from '../../core/ui/pictures/Logo'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './CodeForm.module.css'

const whole = new FieldValidator([
  { check: (value) => text(value).length === 6, message: () => t('core.validation.general') },
])

export const codeField = () => new Field('', whole)

interface Props {
  /** Where its texts are. */
  texts: 'core.otp' | 'ext.core.otp'
  headline?: TextKey
  message: TextKey
  form: Form
  code: Field<string>
  /** Where the code was sent. */
  recipient: string | null
  onResend: () => unknown
  resendName: string
}

/** Asks for the one-time code that the member was sent; the last digit sends the form. */
export function CodeForm({ texts, headline, message, form, code, recipient, onResend, resendName }: Props) {
  const keys = [useViewKey('subtitle'), useViewKey('message')]
  const [codesSent, setCodesSent] = useState(1)
  const resend = async () => {
    await onResend()
    setCodesSent((count) => count + 1)
  }
  return (
    <FormView form={form} className={styles.page}>
      {headline && (
        <>
          <Logo />
          <h2 data-key={keys[0]}>{t(headline)}</h2>
        </>
      )}
      <p data-key={keys[1]}>{t(message)}</p>
      {recipient && <strong>{recipient}</strong>}
      {/* Each takes the focus: there the member goes on. */}
      <CodeField key={codesSent} name="otp_field" label={t(`${texts}.title`)} field={code} onComplete={form.submit} />
      <p className={styles.again}>
        {t(`${texts}.no_code`)}
        <Button name={resendName} view="resend_button" look="text" small onClick={resend}>
          {t(`${texts}.resend`)}
        </Button>
      </p>
    </FormView>
  )
}
