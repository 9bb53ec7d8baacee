import { createRoot, type Root } from 'react-dom/client'
import { of } from 'rxjs'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PartnerCardConfig } from '../../../core/configuration'
import { NavigationService } from '../../../core/navigation/navigationService'
import { ParametersService } from '../../../core/reference/parametersService'
import { RegistrationFormsRepository } from '../../../core/reference/registrationForms'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { ScreenView } from '../../../core/ui/screens/ScreenView'
import { BiometricsService } from '../../authorization/biometrics'
import { LocalAuthorizationService } from '../../authorization/localAuthorization'
import { Customer } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import { customerProfile } from '../../customer/routes'
import { ExtCustomerProfileScreen } from './ExtCustomerProfileScreen'

let root: Root
beforeEach(() => {
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => root.unmount())

const by = (provider: string) => ({ attributes: [{ code: 'IDENTITY_PROVIDER', value: provider }] })
const all =
  'full_name birth_date password_change biometrics local_authorization app_rate app_share logout delete_account'

interface Case {
  customer?: object
  /** What the programme's form says of the birth date. */
  editable?: boolean | null
  storeLink?: string | null
  hasLock?: boolean
  lacks: string[]
}

test.each<[string, Case]>([
  ['who has a password here can change all', { customer: by('Cognito'), lacks: [] }],
  [
    'who logs in at a partner has no password here',
    { customer: by('Google'), lacks: ['password_change', 'biometrics', 'local_authorization'] },
  ],
  ['a birth date is given once', { customer: { birthDate: new Date(1990, 5, 15) }, lacks: ['birth_date'] }],
  ['a programme may keep the birth date to itself', { editable: false, lacks: ['birth_date'] }],
  ['without its address in the store nobody shares the app', { storeLink: null, lacks: ['app_share'] }],
  ['a phone without a lock can ask nobody', { hasLock: false, lacks: ['local_authorization'] }],
])('%s', async (_, { customer, editable = null, storeLink = 'https://store.example', hasLock = true, lacks }) => {
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  const form = { field: () => ({ editable }) }
  register(NavigationService, {})
  register(PartnerCardConfig, new PartnerCardConfig())
  register(VyrAuthorizationService, { isAuthorized: true })
  register(CustomerService, { watchCustomer: () => of(new Customer({ id: 1, firstName: 'Lena', ...customer })) })
  register(RegistrationFormsRepository, { watchForm: () => of(form) })
  register(ParametersService, { watch: () => of(storeLink) })
  register(BiometricsService, { status: async () => ({ available: true, credentialsSaved: true, enabled: true }) })
  register(LocalAuthorizationService, { isAvailable: async () => hasLock, isEnabled: async () => false })
  root.render(
    <ScreenView
      route={customerProfile}
      screen={ExtCustomerProfileScreen as never}
      args={undefined}
      close={() => {}}
      canGoBack={false}
    />,
  )
  const offered = () =>
    [...document.querySelectorAll<HTMLButtonElement>('button[name], input[name]')].map(({ name }) =>
      name.replace(/_(button|switch)$/, ''),
    )
  await expect.poll(offered).toEqual(all.split(' ').filter((name) => !lacks.includes(name)))
})
