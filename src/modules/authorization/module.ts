import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { VyrAuthorizationService } from '../../core/session'
import { AuthorizationApi } from './authorizationApi'
import { AuthorizationService } from './authorizationService'
import { BiometricsService } from './biometrics'
import { LocalAuthorizationService } from './localAuthorization'
import { PlatformAuthorizationApi } from './platformAuthorizationApi'
import {
  activateSessionFailed,
  authorization,
  authorizationForgotPasswordSecurityQuestions,
  authorizationLoading,
} from './routes'

export const authorizationModule: Module = {
  name: 'authorization',
  services(services) {
    services.lazy(AuthorizationApi, () => new PlatformAuthorizationApi())
    services.lazy(AuthorizationService, () => new AuthorizationService())
    services.lazy(VyrAuthorizationService, () => services.get(AuthorizationService))
    services.lazy(BiometricsService, () => new BiometricsService())
    services.lazy(LocalAuthorizationService, () => new LocalAuthorizationService())
  },
  pages: [
    page(authorization, async () => (await import('./AuthorizationScreen')).AuthorizationScreen),
    page(
      authorizationForgotPasswordSecurityQuestions,
      async () => (await import('./ForgotPasswordSecurityQuestionsScreen')).ForgotPasswordSecurityQuestionsScreen,
    ),
    page(authorizationLoading, async () => (await import('./AuthorizationLoadingScreen')).AuthorizationLoadingScreen),
    page(
      activateSessionFailed,
      async () => (await import('./ActivateSessionFailedScreen')).ActivateSessionFailedScreen,
    ),
  ],
  links: [link({ path: '/login', opens: authorization, for: 'guest' })],
}
