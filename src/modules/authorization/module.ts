import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { VyrAuthorizationService } from '../../core/session'
import { AuthorizationService } from './authorizationService'
import { authorization } from './routes'

export const authorizationModule: Module = {
  name: 'authorization',
  services(services) {
    services.lazy(AuthorizationService, () => new AuthorizationService())
    services.lazy(VyrAuthorizationService, () => services.get(AuthorizationService))
  },
  links: [link({ path: '/login', opens: authorization, for: 'guest' })],
}
