import { type Module, page, sheetPage } from '../../../core/module'
import { authorizationOptions, guestOptions } from '../../../core/navigation/guestSheets'
import { AuthorizationApi } from '../../authorization/authorizationApi'
import { otp } from '../../authorization/oneTimeCode'
import * as routes from '../../authorization/routes'
import { UserSessionService } from '../../authorization/userSessionService'
import { mainMenu } from '../../home/routes'
import { stationFinder } from '../../locations/routes'
import { walkthrough } from '../../walkthrough/routes'
import { entrySteps } from './entrySteps'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { mailLinks } from './links'

const outcomes = () => import('./outcomes')

const screens = () => import('./screens')

export const extAuthorizationModule: Module = {
  name: 'ext/authorization',
  services(services) {
    services.lazy(ExtAuthorizationApi, () => new ExtAuthorizationApi())
    services.lazy(AuthorizationApi, () => services.get(ExtAuthorizationApi))
    services.lazy(UserSessionService, () => {
      const pages = { member: mainMenu, guest: mainMenu, guestFirst: stationFinder, entrance: walkthrough }
      return new UserSessionService({ ...pages, entrySteps })
    })
  },
  pages: [
    page(routes.authorization, async () => (await import('./ExtAuthorizationScreen')).ExtAuthorizationScreen),
    page(
      routes.extAuthorizationPassword,
      async () => (await import('./ExtAuthorizationPasswordScreen')).ExtAuthorizationPasswordScreen,
    ),
    page(otp, async () => (await screens()).ExtOtpScreen),
    page(routes.extOtpSetup, async () => (await import('./OtpSetupScreen')).OtpSetupScreen),
    page(routes.extBirthDateSetup, async () => (await import('./BirthDateSetupScreen')).BirthDateSetupScreen),
    page(
      routes.authorizationConsentsExpired,
      async () => (await import('./ExtConsentsExpiredScreen')).ExtConsentsExpiredScreen,
    ),
    page(
      routes.authorizationForgotPassword,
      async () => (await import('./ExtForgotPasswordScreen')).ExtForgotPasswordScreen,
    ),
    page(
      routes.authorizationForgotPasswordSet,
      async () => (await import('./ExtForgotPasswordSetScreen')).ExtForgotPasswordSetScreen,
    ),
    page(routes.authorizationForgotPasswordLinkSend, async () => (await outcomes()).ExtForgotPasswordLinkSendScreen),
    page(routes.authorizationEmailConfirmation, async () => (await outcomes()).ExtEmailConfirmationScreen),
    page(routes.extAuthorizationEmailNotConfirmed, async () => (await outcomes()).ExtEmailNotConfirmedScreen),
  ],
  sheets: [
    sheetPage(guestOptions, async () => (await import('../../../core/dialogs/views')).extGuestOptionsView),
    sheetPage(authorizationOptions, async () => (await screens()).ExtAuthorizationOptionsSheet),
    sheetPage(
      routes.extAuthorizationPasswordExpired,
      async () => (await import('./ExtPasswordExpiredSheet')).ExtPasswordExpiredSheet,
    ),
  ],
  links: mailLinks,
}
