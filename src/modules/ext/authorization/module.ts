import { type Module, page, sheetPage } from '../../../core/module'
import { authorizationOptions } from '../../../core/navigation/guestSheets'
import { AuthorizationApi } from '../../authorization/authorizationApi'
import { authorization, extAuthorizationPassword } from '../../authorization/routes'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { mailLinks } from './links'

export const extAuthorizationModule: Module = {
  name: 'ext/authorization',
  services(services) {
    services.lazy(ExtAuthorizationApi, () => new ExtAuthorizationApi())
    services.lazy(AuthorizationApi, () => services.get(ExtAuthorizationApi))
  },
  pages: [
    page(authorization, async () => (await import('./ExtAuthorizationScreen')).ExtAuthorizationScreen),
    page(
      extAuthorizationPassword,
      async () => (await import('./ExtAuthorizationPasswordScreen')).ExtAuthorizationPasswordScreen,
    ),
  ],
  sheets: [
    sheetPage(
      authorizationOptions,
      async () => (await import('./ExtAuthorizationOptionsSheet')).ExtAuthorizationOptionsSheet,
    ),
  ],
  links: mailLinks,
}
