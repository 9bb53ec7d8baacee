import { from } from 'rxjs'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { type TextKey, t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import type { PictureName } from '../../../core/ui/Picture'
import { StateView } from '../../../core/ui/StateView'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import type { ConfirmSignupLinkArguments } from '../../authorization/routes'
import { UserSessionService } from '../../authorization/userSessionService'
import { ExtAuthorizationApi } from './extAuthorizationApi'

/** Tells how a mail has gone, and leads back to the log-in. */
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
    await showSuccessSheet(t('ext.authorization.email_not_confirmed.success'))
    await this.logIn()
  }
}

class EmailConfirmationModel extends OutcomeModel {
  constructor(readonly link: ConfirmSignupLinkArguments) {
    super()
  }

  override load() {
    this.watch(from(services.get(ExtAuthorizationApi).confirmEnrollment(this.link)), () => {})
  }
}

interface Outcome {
  picture: PictureName
  title: TextKey
  message: TextKey
  action: TextKey
  /** Under this name analytics count its taps. */
  name?: string
}

const frame = { title: () => '', public: true, kind: 'form', bar: 'close' } as const

const bodyOf = ({ picture, title, message }: Outcome) => (
  <StateView picture={picture} title={t(title)} message={t(message)} />
)
const loginButton = (model: OutcomeModel, { action, name = 'login_button' }: Outcome) => (
  <Button name={name} onClick={model.logIn}>
    {t(action)}
  </Button>
)

const linkSent: Outcome = {
  picture: 'authorization/password_confirmation',
  title: 'ext.authorization.forgot_password.link_send.title',
  message: 'ext.authorization.forgot_password.link_send.message',
  action: 'ext.authorization.forgot_password.link_send.action',
  name: 'send_button',
}
export const ExtForgotPasswordLinkSendScreen = defineScreen({
  ...frame,
  model: () => new OutcomeModel(),
  body: () => bodyOf(linkSent),
  panel: ({ model }) => loginButton(model, linkSent),
})

const confirmed: Outcome = {
  picture: 'authorization/email_confirmation',
  title: 'ext.authorization.email_confirm.title',
  message: 'ext.authorization.email_confirm.success',
  action: 'ext.authorization.email_confirm.close',
}
export const ExtEmailConfirmationScreen = defineScreen({
  ...frame,
  model: (link: ConfirmSignupLinkArguments) => new EmailConfirmationModel(link),
  body: () => bodyOf(confirmed),
  panel: ({ model }) => loginButton(model, confirmed),
})

const notConfirmed: Outcome = {
  picture: 'core/error_large',
  title: 'ext.authorization.email_not_confirmed.title',
  message: 'ext.authorization.email_not_confirmed.message',
  action: 'ext.authorization.email_not_confirmed.close',
}
export const ExtEmailNotConfirmedScreen = defineScreen({
  ...frame,
  model: ({ login }: { login: string }) => new EmailNotConfirmedModel(login),
  body: () => bodyOf(notConfirmed),
  panel: ({ model }) => (
    <>
      <Button name="resend_button" look="outlined" onClick={() => model.resend()}>
        {t('ext.authorization.email_not_confirmed.resend')}
      </Button>
      {loginButton(model, notConfirmed)}
    </>
  ),
})
