import { type Module, page } from '../../../core/module'
import { AuthorizationApi } from '../../authorization/authorizationApi'
import { authorization } from '../../authorization/routes'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { mailLinks } from './links'

export const extAuthorizationModule: Module = {
  name: 'ext/authorization',
  services: (services) => services.lazy(AuthorizationApi, () => new ExtAuthorizationApi()),
  pages: [page(authorization, async () => (await import('./ExtAuthorizationScreen')).ExtAuthorizationScreen)],
  links: mailLinks,
}
