import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ApiException, NoConnectionException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { AuthorizationApi, type LoginCredentials } from '../authorization/authorizationApi'
import { AuthorizationService } from '../authorization/authorizationService'
import { BiometricsService } from '../authorization/biometrics'
import { CustomerNotConfirmedException } from '../authorization/errors'
import { authorization } from '../authorization/routes'
import { UserSessionService } from '../authorization/userSessionService'
import { RegistrationStepsScreen } from './RegistrationStepsScreen'
import type { RegistrationFormData } from './registrationFormData'
import { registrationSteps } from './routes'

let root: Root
afterEach(() => root.unmount())

const refused = (Kind: typeof ApiException, code: string) => new Kind(code, null, { details: { status: 409 } })
const happened: string[] = []

/** Sends the last page. `login` says what becomes of the log-in that follows. */
async function register(
  { values, ...options }: Partial<RegistrationFormData>,
  { send = async () => ({}), login }: { send?: () => Promise<unknown>; login: (name: string) => unknown },
) {
  happened.length = 0
  const api = {
    async login({ login: name }: LoginCredentials) {
      happened.push(name)
      return login(name)
    },
  }
  const session = { open: (getToken: () => Promise<unknown>) => getToken(), socialChannel: null }
  const users = {
    continueToMainMenu: () => happened.push('in'),
    logoutUser: async () => happened.push('out'),
    untilInside: async () => {},
  }
  const showSheet = vi.fn(async () => true)
  const replaceNamed = vi.fn(async () => {})
  services.lazy(ApiClient, () => ({ request: send }) as unknown as ApiClient)
  services.lazy(AuthorizationApi, () => api as unknown as AuthorizationApi)
  services.lazy(AuthorizationService, () => session as unknown as AuthorizationService)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: false }) as VyrAuthorizationService)
  services.lazy(BiometricsService, () => ({ clear: async () => {} }) as unknown as BiometricsService)
  services.lazy(UserSessionService, () => users as unknown as UserSessionService)
  services.lazy(NavigationService, () => ({ showSheet, replaceNamed }) as unknown as NavigationService)

  const given = { email: 'erika@example.com', password: 'secret', ...values } as RegistrationFormData['values']
  const formData = { values: given, validators: {}, steps: ['CREDENTIALS'], quick: true, ...options } as const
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
  return { showSheet, replaceNamed }
}

test.each([
  ['with the user name', { username: 'erika' }, {}, ['erika', 'in']],
  ['without one, with the address', { username: '' }, {}, ['erika@example.com', 'in']],
  ['not before the address is confirmed', {}, { emailConfirmation: true }, ['out']],
  ['not at all when that fails, and is a member none the less', { username: 'unknown' }, {}, ['unknown', 'out']],
])('a new member is logged in %s', async (_, values, options, expected) => {
  const login = (name: string) => {
    if (name === 'unknown') throw new Error('Not yet')
  }
  const { showSheet } = await register({ values: values as RegistrationFormData['values'], ...options }, { login })
  await expect.poll(() => showSheet.mock.calls.length).toBe(1)
  expect(happened).toEqual(expected)
})

const address = 'erika@example.com'

test.each([
  ['comes in, as it is his', undefined, [address, 'in'], 0],
  [
    'has only to confirm his address',
    refused(CustomerNotConfirmedException, 'CUSTOMER_NOT_CONFIRMED'),
    [address, 'out'],
    1,
  ],
  ['logs in instead if the password isn’t his', refused(ApiException, 'USER_INVALID_LOGIN_OR_PASSWORD'), [address], 1],
])('whoever finds his account made already, its answer lost, %s', async (_, failure, expected, sheets) => {
  const send = () => Promise.reject(refused(ApiException, 'USER_ALREADY_EXISTS'))
  const login = () => {
    if (failure) throw failure
  }
  const { showSheet, replaceNamed } = await register({ emailConfirmation: true }, { send, login })
  await expect.poll(() => happened).toEqual(expected)
  await expect.poll(() => showSheet.mock.calls.length).toBe(sheets)
  const asked = expected.length === 1
  await expect.poll(() => replaceNamed.mock.calls).toEqual(asked ? [[authorization, { login: address }]] : [])
})

test('once an answer was lost, what he has typed tells whether a refusal means that he is a member', async () => {
  const send = vi.fn().mockRejectedValue(refused(ApiException, 'VALIDATION_ERROR'))
  send.mockRejectedValueOnce(refused(ApiException, 'VALIDATION_ERROR'))
  send.mockRejectedValueOnce(new NoConnectionException('No answer'))
  await register({}, { send, login: () => {} })
  for (const tries of [2, 3]) {
    expect(happened).toEqual([])
    // The button rests after a tap.
    await new Promise((resolve) => setTimeout(resolve, 600))
    await page.getByRole('button', { name: 'Weiter' }).click()
    await expect.poll(() => send.mock.calls.length).toBe(tries)
  }
  await expect.poll(() => happened).toEqual([address, 'in'])
})
