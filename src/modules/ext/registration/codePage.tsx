import { t } from '../../../core/translations/texts'
import { Form } from '../../../core/ui/fields/form'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { CodeForm, codeField } from '../../authorization/CodeForm'
import type { OpenPage } from '../../registration/registrationPage'
import { registration } from './extRegistrationService'

/** Asks for the code that proves the phone number. */
export const codePage: OpenPage = ({ formData, next, act }) => {
  const code = codeField()
  const form = new Form(async () => {
    if (await act(() => registration.verifyOtp(code.value, formData))) await next()
  })
  const resend = () => {
    code.beginAnew('')
    return act(() => registration.resendOtp(formData))
  }
  return {
    body: (
      <CodeForm
        texts="ext.core.otp"
        message="ext.core.otp.message"
        form={form}
        code={code}
        recipient={masked(formData.values.mobilePhone ?? '')}
        resendName="registration_otp_resend_button"
        onResend={resend}
      />
    ),
    panel: (
      <SubmitButton name="registration_otp_send_button" view="send_button" form={form}>
        {t('ext.registration.next')}
      </SubmitButton>
    ),
  }
}

/** "+49 151 12345678" is "+***********5678": enough to know it by. */
const masked = (number: string) => number.trim().replace(/(?<=^.).+(?=.{4}$)/, (middle) => '*'.repeat(middle.length))
