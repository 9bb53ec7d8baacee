import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { forgotPasswordScreen } from '../../authorization/password/forgotPasswordScreen'
import { ExtAuthorizationApi } from './extAuthorizationApi'

export const ExtForgotPasswordScreen = forgotPasswordScreen({
  texts: 'ext.authorization.forgot_password',
  kinds: async () => ['email'],
  label: () => t('ext.authorization.forgot_password.email'),
  send: (email) => services.get(ExtAuthorizationApi).requestPasswordReset(email),
})
