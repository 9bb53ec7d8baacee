import { from } from 'rxjs'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { isRefusal } from '../../../core/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { outcomeScreen } from '../../authorization/outcomeScreen'
import type { ConfirmSignupLinkArguments } from '../../authorization/routes'
import { UserSessionService } from '../../authorization/userSessionService'
import { ExtAuthorizationApi } from './extAuthorizationApi'

/** Leads back to the log-in. */
class OutcomeModel extends VyrScreenModel {
  logIn = () => this.act(() => services.get(UserSessionService).logoutUser())
}

class EmailNotConfirmedModel extends OutcomeModel {
  constructor(readonly login: string) {
    super()
  }

  async resend() {
    const sent = await this.act(() => services.get(ExtAuthorizationApi).reconfirmEnrollment(this.login))
    if (!sent) return
    if (await showSuccessSheet(t('ext.authorization.email_not_confirmed.success'))) await this.logIn()
  }
}

class EmailConfirmationModel extends OutcomeModel {
  /** The mail's link serves once: when an answer was lost, its refusal doesn't say that the address isn't confirmed. */
  isUnclear = false
  #wasLost = false

  constructor(readonly link: ConfirmSignupLinkArguments) {
    super()
  }

  override load() {
    this.watch(from(this.#confirm()), () => {})
  }

  async #confirm() {
    try {
      await services.get(ExtAuthorizationApi).confirmEnrollment(this.link)
    } catch (error) {
      this.isUnclear = this.#wasLost && isRefusal(error)
      this.#wasLost ||= !isRefusal(error)
      if (!this.isUnclear) throw error
    }
  }
}

export const ExtForgotPasswordLinkSendScreen = outcomeScreen({
  model: () => new OutcomeModel(),
  picture: 'authorization/password_confirmation',
  title: 'ext.authorization.forgot_password.link_send.title',
  message: 'ext.authorization.forgot_password.link_send.message',
  action: 'ext.authorization.forgot_password.link_send.action',
  name: 'send_button',
  onAction: (model) => model.logIn(),
})

export const ExtEmailConfirmationScreen = outcomeScreen({
  model: (link: ConfirmSignupLinkArguments) => new EmailConfirmationModel(link),
  picture: 'authorization/email_confirmation',
  title: 'ext.authorization.email_confirm.title',
  message: ({ isUnclear }) => `ext.authorization.email_confirm.${isUnclear ? 'unclear' : 'success'}`,
  action: 'ext.authorization.email_confirm.close',
  onAction: (model) => model.logIn(),
})

export const ExtEmailNotConfirmedScreen = outcomeScreen({
  model: ({ login }: { login: string }) => new EmailNotConfirmedModel(login),
  picture: 'core/error_large',
  title: 'ext.authorization.email_not_confirmed.title',
  message: 'ext.authorization.email_not_confirmed.message',
  action: 'ext.authorization.email_not_confirmed.close',
  onAction: (model) => model.logIn(),
  more: (model) => (
    <Button name="resend_button" look="outlined" onClick={() => model.resend()}>
      {t('ext.authorization.email_not_confirmed.resend')}
    </Button>
  ),
})
