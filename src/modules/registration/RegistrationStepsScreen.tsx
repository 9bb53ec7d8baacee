import { logger } from '../../core/device/logger'
import { showSuccessSheet } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import type { Close } from '../../core/ui/screens/sheet'
import { UserSessionService } from '../authorization/userSessionService'
import { consentsPage, quickConsentsPage } from './consentsPages'
import { fieldsPage } from './fieldsPage'
import { logInWith } from './logInWith'
import type { RegistrationFormData } from './registrationFormData'
import { registration } from './registrationService'
import { RegistrationStepsScreenModel, registrationStepsScreen } from './registrationSteps'
import { securityQuestionsPage } from './securityQuestionsPage'

const log = logger('RegistrationStepsScreenModel')
const button = (name: string) => ({ name, label: 'registration.next' }) as const
const names = {
  firstName: 'registration.account.first_name',
  lastName: 'registration.account.last_name',
  birthDate: 'registration.account.birth_date',
} as const

const pages = {
  IDENTITY: fieldsPage({
    title: 'registration.identity.title',
    fields: {
      mobilePhone: 'registration.identity.mobile_phone',
      identifier: 'registration.identity.identifier',
      identifierSecretNo: 'registration.identity.security_code',
    },
    hints: { identifier: 'registration.identity.identifier_info' },
    button: button('register_identity_next_button'),
  }),
  ACCOUNT: fieldsPage({
    title: 'registration.account.step_title',
    fields: {
      title: 'registration.account.title',
      firstName: names.firstName,
      lastName: names.lastName,
      gender: 'registration.account.gender',
      birthDate: names.birthDate,
      city: 'registration.account.city',
    },
    last: 'city',
    longestName: 100,
    button: button('register_account_next_button'),
  }),
  ACCOUNT_QUICK: fieldsPage({
    title: 'registration.account.step_title',
    fields: names,
    last: 'birthDate',
    longestName: 100,
    button: button('register_account_quick_next_button'),
  }),
  CREDENTIALS: fieldsPage({
    title: 'registration.credentials.title',
    fields: {
      email: 'registration.credentials.email',
      username: 'registration.credentials.username',
      password: 'registration.credentials.password',
      confirmPassword: 'registration.credentials.confirm_password',
      useBiometrics: 'registration.credentials.biometrics',
    },
    button: button('register_credentials_next_button'),
  }),
  CREDENTIALS_SOCIAL: fieldsPage({
    title: 'registration.credentials.title',
    fields: { email: 'registration.credentials.email', username: 'registration.credentials.username' },
    button: button('register_credentials_social_next_button'),
  }),
  SECURITY_QUESTION: securityQuestionsPage,
  ADDRESS: fieldsPage({
    title: 'customer.profile.address.title',
    optional: { title: 'registration.address.step_title', message: 'registration.address.message' },
    fields: {
      addressCity: 'registration.address.city',
      addressStreet: 'registration.address.street',
      addressHouse: 'registration.address.house',
      addressApartmentNumber: 'registration.address.apartment',
      addressPostalCode: 'registration.address.postal_code',
      addressCountry: 'registration.address.country',
    },
    button: button('register_account_next_button'),
  }),
  LOYALTY: fieldsPage({
    title: 'registration.loyalty.title',
    message: 'registration.loyalty.message',
    fields: {
      promoterIdentifierNo: 'registration.loyalty.promoter_identifier_no',
      promotionCode: 'registration.loyalty.promotion_code',
    },
    button: button('register_loyalty_next_button'),
  }),
  CONSENTS: consentsPage,
  CONSENTS_QUICK: quickConsentsPage,
}

class PlatformRegistrationModel extends RegistrationStepsScreenModel {
  protected readonly service = registration

  constructor({ formData }: { formData: RegistrationFormData }, close: Close<void>) {
    super(formData, pages, close)
  }

  protected async welcome() {
    const inside = services.get(UserSessionService).untilInside()
    await this.act(() => enter(this.formData))
    await inside
    const message = this.formData.emailConfirmation
      ? 'registration.success.email_confirmation_message'
      : 'registration.success.message'
    await showSuccessSheet(t(message), {
      title: t('registration.success.title'),
      actionLabel: t('registration.success.action'),
    })
  }
}

/** Where the new member can't be logged in yet, he does it himself. */
async function enter({ values, emailConfirmation }: RegistrationFormData) {
  try {
    if (!emailConfirmation && (await logInWith(values))) return
  } catch (error) {
    log.severe('Automatic authorization after registration failed', error)
  }
  await services.get(UserSessionService).logoutUser({ login: values.username || values.email })
}

export const RegistrationStepsScreen = registrationStepsScreen(
  (args, close) => new PlatformRegistrationModel(args, close),
)
