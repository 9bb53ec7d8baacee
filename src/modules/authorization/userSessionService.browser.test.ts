import { BehaviorSubject, NEVER, Subject } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { AppLifecycle } from '../../core/device/lifecycle'
import { NavigationService } from '../../core/navigation/navigationService'
import { route } from '../../core/navigation/route'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { defineSheet } from '../../core/ui/screens/sheet'
import { forgetLastScreen } from '../../core/ui/screens/showLastScreen'
import { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { MaintenanceService } from '../maintenance/maintenanceService'
import { AppTrackingService } from '../tracking/appTrackingService'
import { walkthrough } from '../walkthrough/routes'
import { AuthorizationService } from './authorizationService'
import { acceptTerms } from './entrySteps'
import { UserSessionService } from './userSessionService'

vi.mock('../../core/ui/screens/showLastScreen', { spy: true })

const home = route('home')
const screen = defineScreen<VyrScreenModel, never, never>({
  model: () => new (class extends VyrScreenModel {})(),
  title: 'core.common.empty',
  body: () => null,
})

/** What the network still keeps back. */
const arriving = new Map<string, Promise<typeof screen>>()
let maintenance: BehaviorSubject<{ active: boolean }>
let navigation: NavigationService
let users: UserSessionService
const session = { isAuthorized: true, onReplaced() {} }
/** What the back end does before it gives the member's record. */
let answer: () => unknown

beforeEach(() => {
  maintenance = new BehaviorSubject<{ active: boolean }>({ active: false })
  answer = () => {}
  users = new UserSessionService({ member: home, guest: home, entrance: walkthrough, entrySteps: [acceptTerms] })
  navigation = new NavigationService(
    {
      screen: async ({ name }) => (await arriving.get(name)) ?? screen,
      sheet: async () => defineSheet({ body: () => null }),
    },
    () => users.home,
  )
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(NavigationService, navigation)
  register(AppLifecycle, { changes: new Subject() })
  register(MaintenanceService, { status: maintenance, refresh: async () => {} })
  register(AppTrackingService, { isConfigured: async () => true })
  register(ParametersService, { watch: () => NEVER })
  register(AuthorizationService, session)
  register(VyrAuthorizationService, { isAuthorized: true, socialChannel: null })
})

function member(record: Record<string, unknown>) {
  const customers = { refreshCustomer: async () => answer(), storedCustomer: async () => new Customer(record) }
  services.lazy(CustomerService, () => customers as unknown as CustomerService)
}
const open = () => navigation.layers().map((layer) => 'route' in layer && layer.route.name)
const settled = () => new Promise((resolve) => setTimeout(resolve, 100))

test('what a window shows is nobody’s any more once another member has logged in elsewhere', async () => {
  // The page would be loaded anew after that, and the test with it.
  vi.mocked(forgetLastScreen).mockReturnValue(new Promise(() => {}))
  member({ id: 1, termAndConditionAcceptedDate: new Date() })
  await users.start()
  expect(users.memberSessionActive).toBe(true)
  session.onReplaced()
  expect(users.memberSessionActive).toBe(false)
})

const hasNewTerms = { id: 1, termAndConditionAcceptedDate: null }

test.each<[string, () => unknown]>([
  ['it starts', () => users.start()],
  ['he logs in', () => users.start().then(() => users.continueToMainMenu())],
])('while the app is closed, a member is asked for nothing when %s', async (_, begin) => {
  member(hasNewTerms)
  maintenance.next({ active: true })
  await begin()
  await settled()
  await expect.poll(open).toEqual(['maintenance'])
  maintenance.next({ active: false })
  await expect.poll(open).toEqual(['home', 'authorizationConsentsExpired'])
})

test.each<[string, () => unknown]>([
  ['is being looked at', () => users.checkMemberSession()],
  ['comes after a log-in', () => users.continueToMainMenu()],
])('an app that closes while the member’s record %s asks nothing either', async (_, look) => {
  member({ id: 1, termAndConditionAcceptedDate: new Date() })
  await users.start()
  await settled()
  member(hasNewTerms)
  answer = () => maintenance.next({ active: true })
  await look()
  await settled()
  await expect.poll(open).toEqual(['maintenance'])
})

test('who gives up waiting for what comes before the app can try again', async () => {
  member(hasNewTerms)
  let arrive = (_: typeof screen) => {}
  arriving.set(acceptTerms.page.name, new Promise((resolve) => (arrive = resolve)))
  users.continueToMainMenu()
  await expect.poll(navigation.loading).toBe('may')
  navigation.giveUp()
  arrive(screen)
  await expect.poll(open).toEqual(['activateSessionFailed'])
  users.continueToMainMenu()
  await expect.poll(open).toEqual(['authorizationLoading', 'authorizationConsentsExpired'])
})
