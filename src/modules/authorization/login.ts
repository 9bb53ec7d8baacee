import { AnalyticsService } from '../../core/analytics'
import { services } from '../../core/services'
import type { AuthorizationTokenDto } from './authorizationApi'
import { AuthorizationService } from './authorizationService'
import { runWithOtp } from './oneTimeCode'
import { UserSessionService } from './userSessionService'

interface Login {
  method: 'credentials' | 'biometry' | 'social'
  getToken: () => Promise<AuthorizationTokenDto>
  /** Once the session is open, before the app shows. */
  then?: () => Promise<unknown>
}

/** Every log-in ends here. False: the back end wanted a one-time code that the member didn't give. */
export async function logIn({ method, getToken, then }: Login) {
  const session = services.get(AuthorizationService)
  if (!(await runWithOtp(() => session.open(getToken)))) return false
  await then?.()
  services.find(AnalyticsService)?.logLogin(method, session.socialChannel)
  services.get(UserSessionService).continueToMainMenu()
  return true
}
