import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { newPasswordScreen } from '../../authorization/password/newPasswordScreen'
import { UserSessionService } from '../../authorization/userSessionService'
import { ExtAuthorizationApi } from './extAuthorizationApi'

export const ExtForgotPasswordSetScreen = newPasswordScreen({
  texts: 'ext.authorization.forgot_password.set',
  bar: 'close',
  set: (newPassword, link) => services.get(ExtAuthorizationApi).setNewPasswordWithCode(newPassword, link),
  async done() {
    await showSuccessSheet(t('ext.authorization.forgot_password.set.success.message'), {
      actionLabel: t('ext.authorization.forgot_password.set.success.action'),
      actionId: 'login_button',
    })
    // What is kept behind the member's face or finger holds the old password.
    await services.get(UserSessionService).logoutUser({ clearBiometrics: true })
  },
})
