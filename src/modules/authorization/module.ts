import type { Module } from '../../core/module'
import { VyrAuthorizationService } from '../../core/session'
import { AuthorizationService } from './authorizationService'

export const authorizationModule: Module = {
  name: 'authorization',
  services(services) {
    services.lazy(AuthorizationService, () => new AuthorizationService())
    services.lazy(VyrAuthorizationService, () => services.get(AuthorizationService))
  },
}
