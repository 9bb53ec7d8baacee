import { from } from 'rxjs'
import { showErrorDialog, showSuccessSheet } from '../../core/dialogs/dialogs'
import { isRefusal } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Animation } from '../../core/ui/pictures/Animation'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { waitBriefly } from '../../core/waitBriefly'
import { CustomerService } from '../customer/customerService'
import { AuthorizationApi } from './authorizationApi'
import { authorizationOptionsSheet } from './authorizationOptionsSheet'
import { codeScreen } from './codeScreen'
import { consentsExpiredScreen } from './consentsExpiredScreen'
import { LoginRefusedException } from './errors'
import { loginKinds, loginLabel } from './loginKinds'
import type { OtpArguments } from './oneTimeCode'
import { outcomeScreen } from './outcomeScreen'
import { forgotPasswordScreen } from './password/forgotPasswordScreen'
import { requestPasswordReset, resetPasswordWithToken } from './password/forgottenPassword'
import { newPasswordScreen } from './password/newPasswordScreen'
import type { ConfirmSignupLinkArguments } from './routes'

// The platform's own forms of the screens around the log-in. A brand has its own in their place.

const leave = () => services.get(NavigationService).back()

export const AuthorizationOptionsSheet = authorizationOptionsSheet({
  texts: 'authorization.options',
  kinds: loginKinds,
  label: (kinds) => loginLabel(kinds, 'authorization.options.login'),
  unlockLabel: () => t('core.biometrics.general'),
  getToken: (credentials) => services.get(AuthorizationApi).login(credentials),
  help(error) {
    const isRefused = error instanceof LoginRefusedException
    if (isRefused) showErrorDialog(error, { title: t('authorization.login.invalid_credentials') })
    return isRefused
  },
})

export const ForgotPasswordScreen = forgotPasswordScreen({
  texts: 'authorization.forgot_password',
  kinds: async () => (await loginKinds()).filter((kind) => kind === 'email' || kind === 'username'),
  label: (kinds) => loginLabel(kinds, 'authorization.forgot_password.login'),
  send: requestPasswordReset,
})

export const ForgotPasswordLinkSendScreen = outcomeScreen({
  model: () => new (class extends VyrScreenModel {})(),
  picture: <Animation name="core/success_small" />,
  title: 'authorization.forgot_password.link_send.title',
  message: 'authorization.forgot_password.link_send.message',
  action: 'authorization.forgot_password.link_send.action',
  name: 'send_button',
  onAction: leave,
})

export const ForgotPasswordSetScreen = newPasswordScreen({
  texts: 'authorization.forgot_password.set',
  set: (newPassword, { code }) => resetPasswordWithToken(code, newPassword),
  done: () => showSuccessSheet(t('authorization.forgot_password.set.success')),
})

class EmailConfirmationScreenModel extends VyrScreenModel {
  readonly #token: string
  #wasLost = false

  constructor({ code }: ConfirmSignupLinkArguments) {
    super()
    this.#token = code
  }

  override load() {
    this.watch(from(this.#confirm()), () => {})
  }

  async #confirm() {
    const body = { token: this.#token }
    const call = { client: 'platform', method: 'POST', path: '/me/email-confirmation', body, member: true } as const
    const customers = services.get(CustomerService)
    try {
      await services.get(ApiClient).request(call)
      customers.rereadCustomer()
    } catch (error) {
      // The link serves once. Where an answer was lost, the member's record tells whether it did.
      this.#wasLost ||= !isRefusal(error)
      if (this.#wasLost) await waitBriefly(customers.rereadCustomer())
      if (!this.#wasLost || !(await customers.storedCustomer())?.emailConfirmed) throw error
    }
  }
}

export const EmailConfirmationScreen = outcomeScreen({
  model: (link: ConfirmSignupLinkArguments) => new EmailConfirmationScreenModel(link),
  public: false,
  guest: { text: 'authorization.email_confirm.guest' },
  picture: <Animation name="core/success_small" />,
  title: 'authorization.email_confirm.title',
  message: 'authorization.email_confirm.success',
  action: 'authorization.email_confirm.close',
  name: 'close_button',
  onAction: leave,
})

export const ConsentsExpiredScreen = consentsExpiredScreen({
  texts: 'authorization.consents_expired',
  title: 'authorization.consents_expired.title',
  leaving: () => ({
    title: t('authorization.consents_expired.log_out.title'),
    message: t('authorization.consents_expired.log_out.message'),
    confirmLabel: t('authorization.consents_expired.log_out.confirm'),
    cancelLabel: t('authorization.consents_expired.log_out.cancel'),
  }),
  accepted: () => showSuccessSheet(t('authorization.consents_expired.success')),
})

const way = (channel: string | null | undefined) =>
  channel === 'S' ? 'phone_number' : channel === 'M' ? 'email' : 'defaults'

export const OtpScreen = codeScreen({
  texts: 'core.otp',
  headline: ({ channel, error }: OtpArguments) => `core.otp.verification.title.${way(channel ?? error.channel)}`,
  message: ({ channel }) => `core.otp.verification.message.${way(channel)}`,
})
