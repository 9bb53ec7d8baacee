import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { NavigationService } from '../../../core/navigation/navigationService'
import type { Route } from '../../../core/navigation/route'
import { services } from '../../../core/services'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { authorization, authorizationForgotPassword } from '../../authorization/routes'
import { ExtAuthorizationScreen } from './ExtAuthorizationScreen'
import { ExtForgotPasswordScreen } from './ExtForgotPasswordScreen'
import { ExtAuthorizationApi } from './extAuthorizationApi'

test.each<[string, Route<never>, unknown]>([
  ['the log-in', authorization, ExtAuthorizationScreen],
  ['the forgotten password', authorizationForgotPassword, ExtForgotPasswordScreen],
])('whoever has left %s is led no further by a late answer', async (_, route, screen) => {
  let arrive = () => {}
  const answer = vi.fn(() => new Promise<void>((resolve) => (arrive = resolve)))
  const further = vi.fn(async () => {})
  const api = { checkLogin: answer, requestPasswordReset: answer }
  services.lazy(ExtAuthorizationApi, () => api as unknown as ExtAuthorizationApi)
  services.lazy(
    FormValidators,
    () => new FormValidators({ parameter: async () => null, passwordPolicies: async () => [] }),
  )
  services.lazy(
    NavigationService,
    () => ({ pushNamed: further, replaceNamed: further }) as unknown as NavigationService,
  )

  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<ScreenView route={route} screen={screen as never} args={undefined} close={() => {}} canGoBack />)
  await page.getByRole('textbox').fill('erika@example.de')
  document.querySelector<HTMLElement>('[name=login_button], [name=send_button]')!.click()
  await expect.poll(() => answer.mock.calls.length).toBe(1)
  root.unmount()
  arrive()
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(further).not.toHaveBeenCalled()
})
