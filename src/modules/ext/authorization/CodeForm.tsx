import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { CodeField } from '../../../core/ui/fields/CodeField'
import { FormView } from '../../../core/ui/fields/FormView'
import { Field } from '../../../core/ui/fields/field'
import { FieldValidator, text } from '../../../core/ui/fields/fieldValidator'
import type { Form } from '../../../core/ui/fields/form'
import styles from './CodeForm.module.css'

const whole = new FieldValidator([{ check: (value) => text(value).length === 6, message: () => '' }])

export const codeField = () => new Field('', whole)

interface Props {
  form: Form
  code: Field<string>
  /** Where the code was sent. */
  recipient: string | null
  onResend: () => unknown
  resendName: string
}

/** Asks for the one-time code that the member was sent; the last digit sends the form. */
export const CodeForm = ({ form, code, recipient, onResend, resendName }: Props) => (
  <FormView form={form} className={styles.page}>
    <p>{t('ext.core.otp.message')}</p>
    {recipient && <strong>{recipient}</strong>}
    <CodeField label={t('ext.core.otp.title')} field={code} onComplete={form.submit} />
    <p className={styles.again}>
      {t('ext.core.otp.no_code')}
      <Button name={resendName} look="text" small onClick={onResend}>
        {t('ext.core.otp.resend')}
      </Button>
    </p>
  </FormView>
)
