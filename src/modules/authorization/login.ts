import { AnalyticsService } from '../../core/analytics'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import type { AuthorizationTokenDto, LoginCredentials } from './authorizationApi'
import { AuthorizationService } from './authorizationService'
import { BiometricsService } from './biometrics'
import { runWithOtp } from './oneTimeCode'
import { UserSessionService } from './userSessionService'

interface Login {
  method: 'credentials' | 'biometry' | 'social'
  getToken: () => Promise<AuthorizationTokenDto>
  /** Kept behind the member's face or finger; without them, what another one has saved goes. */
  credentials?: LoginCredentials
}

/** Every log-in ends here. False: the back end wanted a one-time code that the member didn't give. */
export async function logIn({ method, getToken, credentials }: Login) {
  const session = services.get(AuthorizationService)
  const biometrics = services.get(BiometricsService)
  const enter = async () => {
    const token = await getToken()
    // Before the session is stored: killed in between, the app opens no other member's account with a finger.
    if (method !== 'biometry') await biometrics.clear()
    return token
  }
  const askAhead = (authorization: string) => services.get(CustomerService).askAhead(authorization)
  if (!(await runWithOtp(() => session.open(enter, askAhead)))) return false
  if (method === 'biometry') await biometrics.confirmSaved()
  else if (credentials) await biometrics.save(credentials)
  services.find(AnalyticsService)?.logLogin(method, session.socialChannel)
  services.get(UserSessionService).continueToMainMenu()
  return true
}
