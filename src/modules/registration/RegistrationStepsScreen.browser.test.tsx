import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { NavigationService } from '../../core/navigation/navigationService'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { AuthorizationApi, type LoginCredentials } from '../authorization/authorizationApi'
import { AuthorizationService } from '../authorization/authorizationService'
import { BiometricsService } from '../authorization/biometrics'
import { UserSessionService } from '../authorization/userSessionService'
import { RegistrationStepsScreen } from './RegistrationStepsScreen'
import type { RegistrationFormData } from './registrationFormData'
import { registrationSteps } from './routes'

let root: Root
afterEach(() => root.unmount())

test.each([
  ['with the user name', { username: 'erika' }, {}, ['erika', 'in']],
  ['without one, with the address', { username: '' }, {}, ['erika@example.com', 'in']],
  ['not before the address is confirmed', {}, { emailConfirmation: true }, ['out']],
  ['not at all when that fails, and is a member none the less', { username: 'unknown' }, {}, ['unknown', 'out']],
])('a new member is logged in %s', async (_, given, options, expected) => {
  const happened: string[] = []
  const api = {
    async login({ login }: LoginCredentials) {
      happened.push(login)
      if (login === 'unknown') throw new Error('Not yet')
    },
  }
  const session = { open: (getToken: () => Promise<unknown>) => getToken(), socialChannel: null }
  const users = { continueToMainMenu: () => happened.push('in'), logoutUser: async () => happened.push('out') }
  const showSheet = vi.fn(async () => undefined)
  services.lazy(ApiClient, () => ({ request: async () => ({}) }) as unknown as ApiClient)
  services.lazy(AuthorizationApi, () => api as unknown as AuthorizationApi)
  services.lazy(AuthorizationService, () => session as unknown as AuthorizationService)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: false }) as VyrAuthorizationService)
  services.lazy(BiometricsService, () => ({ clear: async () => {} }) as unknown as BiometricsService)
  services.lazy(UserSessionService, () => users as unknown as UserSessionService)
  services.lazy(NavigationService, () => ({ showSheet }) as unknown as NavigationService)

  const values = { email: 'erika@example.com', password: 'secret', ...given } as RegistrationFormData['values']
  const formData: RegistrationFormData = { values, validators: {}, steps: ['CREDENTIALS'], quick: true, ...options }
  root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(
    <ScreenView
      route={registrationSteps}
      screen={RegistrationStepsScreen as never}
      args={{ formData }}
      close={() => {}}
      canGoBack
    />,
  )
  await page.getByRole('button', { name: 'Weiter' }).click()
  await expect.poll(() => showSheet.mock.calls.length).toBe(1)
  expect(happened).toEqual(expected)
})
