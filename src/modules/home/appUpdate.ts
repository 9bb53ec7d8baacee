import { ReplaySubject } from 'rxjs'
import { AppUpdateConfig } from '../../core/configuration'
import { AppUpdateException, type TesterAccounts } from '../../core/device/appStore'
import { guarded } from '../../core/device/guarded'
import { logger } from '../../core/device/logger'
import { Phone } from '../../core/device/phone'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { showSnackbar } from '../../core/ui/screens/snackbar'

const log = logger('AppUpdateService')

export interface AppUpdateInfo {
  /** The programme has no use for this build any more. */
  required: boolean
}

/** Whether the store has a newer app, and the way to it. */
export class AppUpdateService {
  static readonly standard = () => new AppUpdateService(services.get(Phone))

  readonly #phone: Pick<Phone, 'store' | 'app' | 'lifecycle'>
  readonly #updates = new ReplaySubject<AppUpdateInfo | null>(1)
  /** The latest finding, then each new one; null where there is nothing newer. */
  readonly availableUpdates = this.#updates.asObservable()
  #latest: AppUpdateInfo | null = null

  constructor(phone: Pick<Phone, 'store' | 'app' | 'lifecycle'>) {
    this.#phone = phone
  }

  /** Looks now, and each time that the member comes back to the app. Nobody waits for it. */
  start() {
    this.#phone.lifecycle.subscribe((state) => state === 'resumed' && this.#checkQuietly())
    this.#checkQuietly()
  }

  #checkQuietly() {
    this.checkForUpdate().catch(() => undefined)
  }

  checkForUpdate() {
    const check = async () => {
      const { enabled } = services.get(AppUpdateConfig)
      const admitted = enabled && (!(await this.isTesterAccountRequired()) || (await this.isTesterSignedIn()))
      const info = admitted ? await this.#find() : null
      this.#latest = info
      this.#updates.next(info)
      if (!enabled) log.fine('App update check is disabled')
      else if (!admitted) log.fine('App update tester not authorized')
      else log.fine(`App update ${!info ? 'not available' : info.required ? 'required' : 'available'}`)
      if (info?.required) await this.#phone.store.updateNow()
    }
    return guarded(log, 'App update check error', check, { fail: AppUpdateException })
  }

  isTesterAccountRequired() {
    return this.#askTesters('tester account requirement check', async (testers) => !!(await testers?.isRequired()))
  }

  isTesterSignedIn() {
    return this.#askTesters('tester sign in check', async (testers) => !!(await testers?.isSignedIn()))
  }

  async testerSignIn() {
    await this.#askTesters('tester sign in', async (testers) => testers?.signIn())
    this.#checkQuietly()
  }

  async testerSignOut() {
    await this.#askTesters('tester sign out', async (testers) => testers?.signOut())
    this.#checkQuietly()
  }

  #askTesters<T>(what: string, ask: (testers: TesterAccounts | undefined) => Promise<T>) {
    return guarded(log, `App update ${what} error`, () => ask(this.#phone.store.testers), { fail: AppUpdateException })
  }

  /** Fetches the newer app while the member goes on, then offers to install it. */
  performOptionalUpdate() {
    const perform = async () => {
      if (!this.#latest) throw new Error('App update info is missing!')
      if (!(await this.#phone.store.fetchUpdate())) return
      const run = () => void this.#install()
      showSnackbar(t('google.update.flexible.message'), {
        type: 'success',
        title: t('google.update.flexible.title'),
        button: { text: t('google.update.flexible.action'), run },
      })
    }
    return guarded(log, 'Perform optional app update error', perform, { fail: AppUpdateException })
  }

  #install() {
    return guarded(log, 'Install app update error', () => this.#phone.store.installUpdate(), { answer: undefined })
  }

  async #find(): Promise<AppUpdateInfo | null> {
    if (!(await this.#phone.store.hasUpdate())) return null
    // Without it the programme offers no update, whatever the store has.
    const minimum = await services.get(ParametersService).get('MA_ANDROID_MINIMUM_VERSION')
    if (minimum === null) return null
    return { required: Number.parseInt((await this.#phone.app()).build, 10) < minimum }
  }
}
