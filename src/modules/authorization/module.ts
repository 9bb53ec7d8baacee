import { type Module, page, sheetPage } from '../../core/module'
import { authorizationOptions } from '../../core/navigation/guestSheets'
import { type LinkParts, link } from '../../core/navigation/link'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { mainMenu } from '../home/routes'
import { walkthrough } from '../walkthrough/routes'
import { AuthorizationApi } from './authorizationApi'
import { AuthorizationService } from './authorizationService'
import { acceptTerms } from './entrySteps'
import { otp } from './oneTimeCode'
import { PlatformAuthorizationApi } from './platformAuthorizationApi'
import * as routes from './routes'
import { UserSessionService } from './userSessionService'

const platform = () => import('./platformScreens')

/** The links in the platform's mails; a brand sends its own. */
const tokenLink = ({ query }: LinkParts) => {
  const code = query.get('p')
  const isOurs = services.get(AuthorizationApi) instanceof PlatformAuthorizationApi
  return code !== null && isOurs ? { code, username: '', isMigrated: false } : null
}

export const authorizationModule: Module = {
  name: 'authorization',
  services(services) {
    services.lazy(AuthorizationApi, () => new PlatformAuthorizationApi())
    services.lazy(AuthorizationService, () => new AuthorizationService())
    services.lazy(VyrAuthorizationService, () => services.get(AuthorizationService))
    services.lazy(
      UserSessionService,
      () =>
        new UserSessionService({ member: mainMenu, guest: mainMenu, entrance: walkthrough, entrySteps: [acceptTerms] }),
    )
  },
  pages: [
    page(
      routes.authorizationLoading,
      async () => (await import('./AuthorizationLoadingScreen')).AuthorizationLoadingScreen,
    ),
    page(
      routes.activateSessionFailed,
      async () => (await import('./ActivateSessionFailedScreen')).ActivateSessionFailedScreen,
    ),
    page(routes.authorization, async () => (await import('./AuthorizationScreen')).AuthorizationScreen),
    page(
      routes.authorizationForgotPasswordSecurityQuestions,
      async () =>
        (await import('./password/ForgotPasswordSecurityQuestionsScreen')).ForgotPasswordSecurityQuestionsScreen,
    ),
    page(routes.authorizationForgotPassword, async () => (await platform()).ForgotPasswordScreen),
    page(routes.authorizationForgotPasswordLinkSend, async () => (await platform()).ForgotPasswordLinkSendScreen),
    page(routes.authorizationForgotPasswordSet, async () => (await platform()).ForgotPasswordSetScreen),
    page(routes.authorizationEmailConfirmation, async () => (await platform()).EmailConfirmationScreen),
    page(routes.authorizationConsentsExpired, async () => (await platform()).ConsentsExpiredScreen),
    page(otp, async () => (await platform()).OtpScreen),
  ],
  sheets: [sheetPage(authorizationOptions, async () => (await platform()).AuthorizationOptionsSheet)],
  links: [
    link({ path: '/login', opens: routes.authorization, for: 'guest' }),
    link({ path: '/reset-password', opens: routes.authorizationForgotPasswordSet, args: tokenLink }),
    link({ path: '/confirm-email', opens: routes.authorizationEmailConfirmation, args: tokenLink }),
  ],
}
