import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ApiException, NoConnectionException } from '../../../core/errors'
import { ApiClient } from '../../../core/network/apiClient'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { EmailConfirmationScreen } from '../../authorization/platformScreens'
import { authorizationEmailConfirmation } from '../../authorization/routes'
import { CustomerService } from '../../customer/customerService'
import { ExtAuthorizationApi } from './extAuthorizationApi'
import { ExtEmailConfirmationScreen } from './outcomes'

const send = vi.fn()
const customer = { emailConfirmed: false }
let root: Root

beforeEach(() => {
  send.mockReset()
  customer.emailConfirmed = false
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(ApiClient, { request: send })
  register(ExtAuthorizationApi, { confirmEnrollment: send })
  register(VyrAuthorizationService, { isAuthorized: true })
  register(CustomerService, { rereadCustomer: async () => {}, storedCustomer: async () => customer })
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

const show = (screen: unknown) =>
  root.render(
    <ScreenView
      route={authorizationEmailConfirmation}
      screen={screen as never}
      args={{ code: '1', username: 'erika@example.com' }}
      close={() => {}}
      canGoBack
    />,
  )
const again = page.getByRole('button', { name: 'Erneut versuchen' })
const lost = new NoConnectionException('No connection')
const refused = new ApiException('REGISTRATION_LINK_INVALID', null, { details: { status: 400 } })

test('an address whose confirmation was never answered may be confirmed: the log-in tells', async () => {
  send.mockRejectedValueOnce(lost).mockRejectedValue(refused)
  show(ExtEmailConfirmationScreen)
  await again.click()
  await expect.element(page.getByText('Vielleicht ist deine E-Mail-Adresse schon bestätigt')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Einloggen' })).toBeVisible()
})

test('whoever is logged in reads from his own record that his address is confirmed', async () => {
  send.mockRejectedValueOnce(lost).mockRejectedValue(refused)
  show(EmailConfirmationScreen)
  customer.emailConfirmed = true
  await expect.element(page.getByText('erfolgreich bestätigt')).toBeVisible()
})

test.each([
  ['the brand', ExtEmailConfirmationScreen],
  ['the platform', EmailConfirmationScreen],
])('a link that is refused at once confirms nothing: %s', async (_, screen) => {
  send.mockRejectedValue(refused)
  customer.emailConfirmed = true
  show(screen)
  await expect.element(again).toBeVisible()
  expect(document.body.textContent).not.toMatch(/bestätigt\./)
})
