import { createRoot, type Root } from 'react-dom/client'
import { of, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { PaymentMethodsScreen } from './PaymentMethodsScreen'
import { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { paymentMethodsList } from './routes'

let root: Root
beforeEach(() => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

const visa = new PaymentMethod({ methodId: '1', type: 'C', status: 'A', last4: '4242' })

test.each([
  ['his cards all the same', [visa], /4242/],
  ['that he can’t add his first one now', [], 'Erneut versuchen'],
])('when nobody knows who takes cards, a member sees %s', async (_, methods, shown) => {
  const repository = {
    watchMethods: () => of(methods),
    merchants: { watch: () => throwError(() => new Error('No answer')) },
  }
  services.lazy(PaymentsRepository, () => repository as unknown as PaymentsRepository)
  root.render(
    <ScreenView route={paymentMethodsList} screen={PaymentMethodsScreen as never} close={() => {}} canGoBack />,
  )
  await expect.element(page.getByText(shown).first()).toBeVisible()
})
