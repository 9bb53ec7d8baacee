import { createRoot, type Root } from 'react-dom/client'
import { BehaviorSubject, of, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { NavigationService } from '../../core/navigation/navigationService'
import { AttributesRepository } from '../../core/reference/attributes'
import { CountriesRepository } from '../../core/reference/countries'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { ParametersService } from '../../core/reference/parametersService'
import { RegistrationFormsRepository, VyrRegistrationFormDatabaseModel } from '../../core/reference/registrationForms'
import { SecurityQuestionsRepository } from '../../core/reference/securityQuestions'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { BiometricsService } from '../authorization/biometrics'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { IdentifiersRepository } from '../identifiers/identifiersRepository'
import { PaymentMethod } from '../payments/paymentMethod'
import { PaymentsRepository } from '../payments/paymentsRepository'
import { CustomerProfileScreen } from './CustomerProfileScreen'
import { Customer } from './customer'
import { CustomerService } from './customerService'
import { platformCompletion } from './profileCompletion'
import { customerProfile } from './routes'

let root: Root
const uploadAvatar = vi.fn(async () => {})
beforeEach(() => {
  uploadAvatar.mockClear()
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

const member = new Customer({ id: 1, firstName: 'Lena', mainIdentifier: '1', title: 'LORD' })

interface Case {
  customer?: Customer
  /** What the programme's form keeps to itself. */
  fixed?: readonly string[]
  questions?: readonly object[]
  /** Nothing but the member's own record can be had. */
  poor?: boolean
  photo?: File
  paymentMethods?: readonly PaymentMethod[]
}

function show({ customer = member, fixed = [], questions = [{}], poor = false, photo, paymentMethods = [] }: Case) {
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  const watch = (value: unknown) => () => (poor ? throwError(() => new Error('No answer')) : of(value))
  const fields = fixed.map((property) => ({ property, editable: false }))
  const customers = new BehaviorSubject(customer)
  register(NavigationService, { showSheet: async () => undefined })
  register(VyrAuthorizationService, { isAuthorized: true })
  register(CustomerService, {
    watchCustomer: () => customers,
    watchAvatar: watch(null),
    profileCompletion: platformCompletion,
    uploadAvatar,
  })
  register(DictionariesRepository, { dictionary: { watch: watch(null) } })
  register(AttributesRepository, { attributes: { watch: watch([{ type: 'D', visible: true, name: 'Auto' }]) } })
  register(IdentifiersRepository, {
    watchIdentifiers: watch(['1', '2', '3'].map((identifierNo) => ({ id: Number(identifierNo), identifierNo }))),
  })
  register(RegistrationFormsRepository, {
    watchForm: watch(new VyrRegistrationFormDatabaseModel({ name: 'CUSTOMER', fields: fields as never })),
  })
  register(SecurityQuestionsRepository, { questions: { watch: watch(questions) } })
  register(PaymentsRepository, { watchMethods: watch(paymentMethods) })
  register(ParametersService, { get: async () => null })
  register(BiometricsService, { status: async () => ({ available: true, credentialsSaved: true, enabled: true }) })
  register(LocalAuthorizationService, { isAvailable: async () => true, isEnabled: async () => false })
  root.render(
    <ScreenView
      route={customerProfile}
      screen={CustomerProfileScreen as never}
      args={photo && { photo }}
      close={() => {}}
      canGoBack={false}
    />,
  )
  return customers
}

const all =
  'customer_avatar complete_profile title full_name gender city_of_residence birth_date attributes main_identifier add_identifier address_change password_change security_questions_change biometrics local_authorization payment_method_change email phone_number logout delete_account'
const address = 'city street house apartmentNumber postalCode country region'
  .split(' ')
  .map((part) => `address.${part}`)

test.each<[string, Case, lacks: string]>([
  ['who may change everything finds the way to all of it', {}, ''],
  ['a name may change while one half of it may', { fixed: ['firstName', 'gender'] }, 'gender'],
  ['an address may change while any part of it may', { fixed: address.slice(1) }, ''],
  [
    'what the programme keeps to itself can’t be tapped',
    { fixed: [...address, 'password'] },
    'address_change password_change',
  ],
  ['a programme without questions asks none', { questions: [] }, 'security_questions_change'],
  [
    'with poor reception there is what is known',
    { poor: true },
    'attributes security_questions_change payment_method_change',
  ],
])('%s', async (_, given, lacks) => {
  show(given)
  const offered = () =>
    [...document.querySelectorAll<HTMLButtonElement>('button[name], input[name]')].map(({ name }) =>
      name.replace(/_(button|switch)$/, ''),
    )
  await expect.poll(offered).toEqual(all.split(' ').filter((name) => !lacks.split(' ').includes(name)))
})

test('the other cards stand there once, the latest first, and a title that nobody knows says nothing', async () => {
  show({})
  await expect.element(page.getByText('Plastikkarte3Plastikkarte2Plastikkarte hinzufügen')).toBeVisible()
  expect(document.body.textContent).not.toContain('Anrede hinzufügen')
})

test('it names the way to pay that is used unless he says otherwise, not the newest', async () => {
  const card = (last4: string, createDate: string, isDefault = false) =>
    new PaymentMethod({ methodId: last4, type: 'CARD', last4, createDate: new Date(createDate), isDefault })
  show({ paymentMethods: [card('1111', '2026-12-01'), card('2222', '2026-01-01', true)] })
  await expect.element(page.getByText('•••• 2222')).toBeVisible()
})

test('the member’s address names his region, once that is known', async () => {
  const regions = new BehaviorSubject<readonly object[]>([])
  services.lazy(CountriesRepository, () => ({ regions: { watch: () => regions } }) as unknown as CountriesRepository)
  const place = { city: 'Köln', country: 'DE', countryName: 'Deutschland', region: 'DE-NW' }
  const address = { ...place, additionalInfo: 'Bonn' }
  show({ customer: new Customer({ ...member, address }) })
  await expect.element(page.getByText('Köln Deutschland')).toBeVisible()
  regions.next([{ code: 'DE-NW', name: 'Nordrhein-Westfalen' }])
  await expect.element(page.getByText('Köln Deutschland Nordrhein-Westfalen', { exact: true })).toBeVisible()
})

test('a photo that was chosen while the system had ended the app is sent, once', async () => {
  const photo = new File(['photo'], 'photo.jpg')
  const customers = show({ photo })
  await expect.poll(() => uploadAvatar.mock.calls).toEqual([[photo]])
  customers.next(new Customer({ ...member, lastName: 'Neumann' }))
  await expect.element(page.getByRole('heading', { name: 'Lena Neumann' })).toBeVisible()
  expect(uploadAvatar).toHaveBeenCalledOnce()
})
