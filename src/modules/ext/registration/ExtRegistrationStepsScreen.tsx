import { PreferencesService } from '../../../core/device/storage'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import type { Close } from '../../../core/ui/screens/sheet'
import { UserSessionService } from '../../authorization/userSessionService'
import { fieldsPage } from '../../registration/fieldsPage'
import type { RegistrationFormData, RegistrationStep } from '../../registration/registrationFormData'
import { RegistrationStepsScreenModel, registrationStepsScreen } from '../../registration/registrationSteps'
import { codePage } from './codePage'
import { consentsPage } from './consentsPage'
import { registration } from './extRegistrationService'

const identity = {
  firstName: 'ext.registration.identity.first_name',
  lastName: 'ext.registration.identity.last_name',
  mobilePhone: 'ext.registration.identity.mobile_phone',
} as const
const hints = { mobilePhone: 'ext.registration.identity.mobile_phone_hint' } as const

const pages = {
  IDENTITY: fieldsPage({
    title: 'ext.registration.identity.title',
    fields: identity,
    longestName: 200,
    hints,
    button: { name: 'register_identity_next_button', label: 'ext.registration.next' },
  }),
  IDENTITY_SOCIAL: fieldsPage({
    title: 'ext.registration.identity.title',
    fields: { ...identity, email: 'ext.registration.credentials.email' },
    longestName: 200,
    hints,
    button: { name: 'register_identity_social_next_button', label: 'ext.registration.next' },
  }),
  OTP_VERIFY: codePage,
  CREDENTIALS: fieldsPage({
    title: 'ext.registration.credentials.title',
    fields: {
      email: 'ext.registration.credentials.email',
      birthDate: 'ext.registration.credentials.birth_date',
      password: 'ext.registration.credentials.password',
      confirmPassword: 'ext.registration.credentials.confirm_password',
      useBiometrics: 'ext.registration.credentials.biometrics',
    },
    button: { name: 'register_credentials_next_button', label: 'ext.registration.next' },
  }),
  CONSENTS: consentsPage,
}

class ExtRegistrationStepsScreenModel extends RegistrationStepsScreenModel {
  protected override readonly texts = 'ext.registration.cancel'
  protected readonly service = registration

  constructor({ formData }: { formData: RegistrationFormData }, close: Close<void>) {
    super(formData, pages, close)
  }

  override get title() {
    return this.step === 'OTP_VERIFY' ? t('ext.registration.otp.title') : super.title
  }

  protected override counts(step: RegistrationStep) {
    return step !== 'OTP_VERIFY'
  }

  protected override async leave(step: RegistrationStep) {
    return step !== 'IDENTITY' || this.act(() => registration.sendOtp(this.formData))
  }

  /** Back to the phone number, which gets another code when the newcomer goes on. */
  protected override back() {
    if (this.step === 'OTP_VERIFY') registration.resetOtp()
    if (this.step === 'CREDENTIALS') this.show('IDENTITY')
    else super.back()
  }

  protected async welcome() {
    const { useBiometrics = null } = this.formData.values
    await services
      .get(PreferencesService)
      .set('BiometricsWanted', useBiometrics)
      .catch(() => undefined)
    await showSuccessSheet(t('ext.registration.success.message'), {
      title: t('ext.registration.success.title'),
      actionLabel: t('ext.registration.success.action'),
    })
    await this.act(() => services.get(UserSessionService).logoutUser({ login: this.formData.values.email }))
  }
}

export const ExtRegistrationStepsScreen = registrationStepsScreen(
  (args, close) => new ExtRegistrationStepsScreenModel(args, close),
)
