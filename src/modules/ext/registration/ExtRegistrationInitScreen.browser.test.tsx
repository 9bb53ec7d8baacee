import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { BiometricsService } from '../../authorization/biometrics'
import { registrationInit } from '../../registration/routes'
import { ExtRegistrationInitScreen } from './ExtRegistrationInitScreen'

test.each([
  ['leads on', false, 1],
  ['takes no other page’s place once the guest has gone back', true, 0],
])('a registration that is slow to begin %s', async (_, left, opened) => {
  let arrive = () => {}
  const slow = new Promise<null>((resolve) => (arrive = () => resolve(null)))
  const parameter = vi.fn(() => slow)
  const replaceNamed = vi.fn(async () => {})
  services.lazy(FormValidators, () => new FormValidators({ parameter, passwordPolicies: async () => [] }))
  services.lazy(NavigationService, () => ({ replaceNamed }) as unknown as NavigationService)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: false }) as VyrAuthorizationService)
  services.lazy(BiometricsService, () => ({ isAvailable: async () => false }) as unknown as BiometricsService)

  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const screen = ExtRegistrationInitScreen as never
  const show = () =>
    root.render(<ScreenView route={registrationInit} screen={screen} args={{}} close={() => {}} canGoBack />)
  flushSync(show)
  await expect.poll(() => parameter.mock.calls.length).toBe(1)
  if (left) root.unmount()
  arrive()
  // The last of what it asks for.
  await expect.poll(() => parameter.mock.calls.length).toBe(3)
  await new Promise((resolve) => setTimeout(resolve, 20))
  await expect.poll(() => replaceNamed.mock.calls.length).toBe(opened)
  if (!left) root.unmount()
})
