import { firstValueFrom, Subject } from 'rxjs'
import { AnalyticsService } from '../../core/analytics'
import { AppLifecycle } from '../../core/device/lifecycle'
import { logger } from '../../core/device/logger'
import { NetworkTimeoutException } from '../../core/errors'
import { forgetPages } from '../../core/navigation/keptPages'
import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { forgetLastScreen } from '../../core/ui/screens/showLastScreen'
import { CustomerService } from '../customer/customerService'
import { takePartnerReturn } from '../identifiers/partnerReturn'
import { MaintenanceService } from '../maintenance/maintenanceService'
import { maintenance } from '../maintenance/routes'
import { AppTrackingService } from '../tracking/appTrackingService'
import { tracking } from '../tracking/routes'
import { AuthorizationService } from './authorizationService'
import { keepBalanceFresh } from './balanceTimer'
import type { EntryStep } from './entrySteps'
import { activateSessionFailed, authorization, authorizationLoading } from './routes'

type Phase = 'starting' | 'guest' | 'member'
export interface Notice {
  title?: string
  message?: string
}
type Entrance = Route<Notice | void>

const log = logger('UserSessionService')
/** Someone looks around without an account: loaded anew, the page goes on with that. */
const guestMark = 'GuestSession'

/** Who uses the app at the moment, and the ways from one to the other. */
export class UserSessionService {
  /** A first page shows to someone: links and messages that have waited can open now. */
  readonly opened = new Subject<void>()
  #phase: Phase = 'starting'
  #home: Route<void> = authorizationLoading
  /** The operator has closed the app for a while. */
  #closed = false
  readonly #memberHome: Route<void>
  readonly #guestHome: Route<void>
  readonly #guestFirst: Route<void> | undefined
  readonly #entrance: Entrance
  /** Steps that the member was offered since he logged in. */
  readonly #offered = new Set<Route<void, boolean>>()

  readonly #entrySteps: readonly EntryStep[]

  /** `guestFirst` lies over a new guest's home: what he has come for. */
  constructor(pages: {
    member: Route<void>
    guest: Route<void>
    guestFirst?: Route<void>
    entrance: Entrance
    entrySteps: readonly EntryStep[]
  }) {
    this.#entrySteps = pages.entrySteps
    this.#memberHome = pages.member
    this.#guestHome = pages.guest
    this.#guestFirst = pages.guestFirst
    this.#entrance = pages.entrance
  }

  get memberSessionActive() {
    return this.#phase === 'member'
  }

  /** Until the next first page shows, when the member isn't in the app yet: what is said before goes with the page under it. */
  async untilInside() {
    if (!this.memberSessionActive) await firstValueFrom(this.opened)
  }

  /** The page under all others. */
  get home(): Route<void> {
    return this.#closed ? maintenance : this.#home
  }

  /** The first page of this run. What a back end has to say about the session can wait until the member sees it. */
  async start() {
    const session = services.get(AuthorizationService)
    session.onExpired = () => this.#expire()
    session.onReplaced = () => {
      // Until the page has gone, what it shows isn't kept: it would count as the next member's.
      this.#phase = 'starting'
      return startAnew()
    }
    keepBalanceFresh(() => this.memberSessionActive)
    services.get(AppLifecycle).changes.subscribe((change) => {
      log.fine(`App ${change} - ${change === 'resumed' ? 'restarting' : 'stopping'} session update scheduler`)
      if (change !== 'resumed') return
      services.get(ParametersService).refreshReferenceData()
      services.get(MaintenanceService).refresh()
      if (this.memberSessionActive) this.checkMemberSession()
    })
    const maintenance = services.get(MaintenanceService)
    this.#closed = (await firstValueFrom(maintenance.status)).active
    await this.restart()
    maintenance.status.subscribe(({ active }) => this.#setClosed(active))
    maintenance.refresh()
  }

  /** The first page for whoever uses the app now. */
  async restart() {
    const { isAuthorized } = services.get(AuthorizationService)
    if (!isAuthorized && !sessionStorage.getItem(guestMark)) return this.startGuestFlow()
    if (isAuthorized) this.#use('member', this.#memberHome)
    else this.#use('guest', this.#guestHome)
    await this.#open(() => services.get(NavigationService).start())
    if (isAuthorized) this.checkMemberSession()
  }

  /** The way in for guests, with a word on how the last session ended. */
  async startGuestFlow(notice: Notice = {}) {
    this.#use('guest', this.#entrance)
    await this.#open(() => services.get(NavigationService).replaceAllNamed(this.#entrance, notice))
  }

  /** The app without an account. */
  async startGuestSession() {
    await services.get(AuthorizationService).forgetMember()
    this.#use('guest', this.#guestHome)
    const navigation = services.get(NavigationService)
    await this.#open(async () => {
      await navigation.replaceAllNamed(this.#guestHome)
      if (this.#guestFirst) await navigation.openPage({ route: this.#guestFirst, args: undefined, transition: 'none' })
    })
  }

  /** After a log-in: what is due comes first, then the app. */
  async continueToMainMenu() {
    const navigation = services.get(NavigationService)
    if (this.#closed) return navigation.replaceAllNamed(maintenance)
    this.#use('starting', authorizationLoading)
    await navigation.replaceAllNamed(authorizationLoading)
    const [loading] = navigation.layers()
    try {
      const customers = services.get(CustomerService)
      await customers.refreshCustomer()
      for (const step of this.#entrySteps) {
        const customer = await customers.storedCustomer()
        if (this.#closed) break
        if (!customer || this.#offered.has(step.page) || !step.isDue(customer, this.#offered)) continue
        this.#offered.add(step.page)
        if ((await navigation.pushForResult(step.page)) === true) continue
        if (navigation.layers()[0] !== loading) return
        // It hasn't come, or he has waited too long for it: nothing else is there.
        this.#offered.delete(step.page)
        throw new NetworkTimeoutException(`${step.page.path} doesn’t come`)
      }
    } catch (error) {
      log.severe('Continue to main menu error', error)
      // The app has closed, or the back end has ended the session: the member reads so elsewhere.
      if (this.#closed || !services.get(AuthorizationService).isAuthorized) return
      return navigation.replaceAllNamed(activateSessionFailed, { error })
    }
    this.#offered.clear()
    this.#use('member', this.#memberHome)
    await this.#open(() => navigation.replaceAllNamed(this.#memberHome))
  }

  /** While the app is in use: what has become due opens over the present page. A failed look changes nothing. */
  async checkMemberSession() {
    try {
      const customers = services.get(CustomerService)
      await customers.refreshCustomer()
      const customer = await customers.storedCustomer()
      const due =
        customer && this.#entrySteps.find(({ isDue, afterLogin }) => !afterLogin && isDue(customer, this.#offered))
      const navigation = services.get(NavigationService)
      const isOpen = navigation.layers().some((layer) => 'route' in layer && layer.route.name === due?.page.name)
      if (!due || isOpen || !this.memberSessionActive || this.#closed) return
      if ((await navigation.pushForResult(due.page)) === true) await this.checkMemberSession()
    } catch (error) {
      log.info(`The session couldn't be checked: ${error}`)
    }
  }

  /** Ends the session here and at the back end. Nothing of the member stays. */
  async logoutUser({ toLogin = true, clearBiometrics = false, login = '' } = {}) {
    services.find(AnalyticsService)?.logLogOut({ sessionExpired: false })
    const session = services.get(AuthorizationService)
    const left = clearBiometrics ? 'biometrics' : 'data'
    await session.beginLogOut(left)
    await session.signOut()
    await this.#leave()
    if (toLogin && this.#entrance !== authorization)
      await services.get(NavigationService).pushNamed(authorization, { login })
    await session.leave(left)
  }

  async #expire() {
    services.find(AnalyticsService)?.logLogOut({ sessionExpired: true })
    const notice = { title: t('core.session.expired.title'), message: t('core.session.expired.message') }
    await this.#leave(this.memberSessionActive ? notice : {})
  }

  #leave(notice?: Notice) {
    this.#offered.clear()
    // The next member doesn't come back from a page that this one has opened.
    takePartnerReturn().catch(() => undefined)
    return this.startGuestFlow(notice)
  }

  #use(phase: Phase, home: Route<void>) {
    this.#phase = phase
    this.#home = home
    if (phase === 'guest' && home === this.#guestHome) sessionStorage.setItem(guestMark, 'true')
    else sessionStorage.removeItem(guestMark)
  }

  /** Whether the app may be measured is asked before anything else, and whoever answers is led on to his first page. */
  async #open(show: () => Promise<unknown>) {
    const navigation = services.get(NavigationService)
    if (this.#closed) return navigation.replaceAllNamed(maintenance)
    if (await services.get(AppTrackingService).isConfigured()) {
      await show()
      return this.opened.next()
    }
    const question = await navigation.openPage({ route: tracking, place: 'alone' })
    question?.answer.then(() => this.opened.next())
  }

  #setClosed(closed: boolean) {
    if (closed === this.#closed) return
    this.#closed = closed
    if (closed) services.get(NavigationService).replaceAllNamed(maintenance)
    else this.restart()
  }
}

/** With the first page of whoever uses the app now. */
async function startAnew() {
  forgetPages()
  await forgetLastScreen()
  sessionStorage.removeItem(guestMark)
  location.reload()
}
