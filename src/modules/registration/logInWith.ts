import { services } from '../../core/services'
import { AuthorizationApi } from '../authorization/authorizationApi'
import { logIn } from '../authorization/login'
import type { RegistrationValues } from './registrationFormData'

/** Opens the account with what its newcomer has just given. False: that isn't enough. */
export async function logInWith(given: RegistrationValues) {
  const { username, email, password, useBiometrics, token, socialChannel, clientIdParameterCode } = given
  const api = services.get(AuthorizationApi)
  if (token && socialChannel) {
    const request = { token, type: socialChannel, clientIdParameterCode }
    return logIn({ method: 'social', getToken: () => api.loginWithSocial(request) })
  }
  const login = username || email
  if (!login || !password) return false
  const credentials = { login, password }
  return logIn({
    method: 'credentials',
    getToken: () => api.login(credentials),
    credentials: useBiometrics ? credentials : undefined,
  })
}
