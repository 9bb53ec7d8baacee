import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { BehaviorSubject } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PartnerCardConfig } from '../../../core/configuration'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { Customer } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import { customerProfileCompletion } from '../../customer/routes'
import { PaymentsRepository } from '../../payments/paymentsRepository'
import { ExtProfileCompletionScreen } from './ExtProfileCompletionScreen'

const complete = { id: 1, firstName: 'Lena', lastName: 'Neumann', identifiers: [{ identifierNo: '12' }] }
const customer = new BehaviorSubject(new Customer(complete))
const methods = new BehaviorSubject<readonly object[]>([])

let root: Root
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(NavigationService, {})
  register(VyrAuthorizationService, { isAuthorized: true })
  register(CustomerService, { watchCustomer: () => customer })
  register(PaymentsRepository, { watchMethods: () => methods })
  register(PartnerCardConfig, new PartnerCardConfig({ linkPage: '/partner' }))
})
afterEach(() => root.unmount())

function show(changes: object, count: number) {
  customer.next(new Customer({ ...complete, ...changes }))
  methods.next(Array(count).fill({}))
  flushSync(() =>
    root.render(
      <ScreenView
        route={customerProfileCompletion}
        screen={ExtProfileCompletionScreen as never}
        args={undefined}
        close={() => {}}
        canGoBack={false}
      />,
    ),
  )
}
const offered = () => [...document.querySelectorAll<HTMLButtonElement>('button[name]')].map(({ name }) => name)

test.each([
  ['everything', { firstName: null, identifiers: [] }, 0, ['full_name', 'main_identifier', 'payment_method']],
  ['the last name', { lastName: '' }, 1, ['full_name']],
  ['the card', { identifiers: null }, 1, ['main_identifier']],
])('a member who lacks %s can add it', async (_, changes, count, wanted) => {
  show(changes, count)
  await expect.poll(offered).toEqual(wanted.map((name) => `${name}_add_button`))
})

test('what has been added goes from the list; at its end the profile is complete', async () => {
  show({}, 0)
  await expect.poll(offered).toEqual(['payment_method_add_button'])
  methods.next([{}])
  await expect.poll(() => document.body.textContent).toContain('Profile completed')
  expect(offered()).toEqual([])
})
