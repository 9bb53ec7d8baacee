import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { authorizationOptionsSheet } from '../../authorization/authorizationOptionsSheet'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { helpWithLogin } from './loginProblems'

export const ExtAuthorizationOptionsSheet = authorizationOptionsSheet({
  texts: 'ext.authorization.options',
  kinds: async () => ['email'],
  label: () => t('ext.authorization.options.email'),
  unlockLabel: () => t('ext.customer.profile.security.biometrics_login', { method: t('core.biometrics.general') }),
  async getToken(credentials) {
    const api = services.get(ExtAuthorizationApi)
    await api.checkLogin(credentials.login)
    return api.login(credentials)
  },
  help: helpWithLogin,
})
