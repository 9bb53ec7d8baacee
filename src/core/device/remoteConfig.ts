import { BehaviorSubject, filter, type Observable } from 'rxjs'
import { FirebaseSettings } from '../configuration'
import { services } from '../services'
import { logger } from './logger'
import type { Phone } from './phone'

type Values = Readonly<Record<string, string>>

/** The service through which the operator switches the app while it runs. */
export interface RemoteConfig {
  /** What is in force: the last values that came, also in an earlier run. */
  values(): Promise<Values>
  /** Brings newer values into force. */
  fetch(options: { signals: Values; timeout: number; minimumInterval: number }): Promise<void>
  /** The operator has changed something. */
  readonly updates: Observable<void>
}

const log = logger('RemoteConfigService')

export class RemoteConfigService {
  readonly #phone: Pick<Phone, 'remoteConfig'>
  readonly #values = new BehaviorSubject<Values | null>(null)
  #signals: Values = {}
  #started = false

  constructor(phone: Pick<Phone, 'remoteConfig'>) {
    this.#phone = phone
  }

  /** What is in force, then each change. Never fails; without any values, an empty record. */
  watch(): Observable<Values> {
    if (!this.#started) {
      this.#started = true
      this.#read()
      this.#phone.remoteConfig.updates.subscribe({
        next: () => this.#fetch(0),
        error: (error) => log.warning(`No updates of Remote Config: ${error}`),
      })
    }
    return this.#values.pipe(filter((values) => values !== null))
  }

  /** Asks for newer values: `now` however young the last ones are. A failure leaves in force what is there. */
  async fetchAndActivate({ now = false } = {}) {
    await this.#fetch(now ? 0 : services.get(FirebaseSettings).remoteConfigMinimumFetchInterval)
    return this.#values.value ?? {}
  }

  /** By these the operator can choose single phones, such as { device_id }. */
  setCustomSignals(signals: Values) {
    this.#signals = signals
  }

  async #fetch(minimumInterval: number) {
    const timeout = services.get(FirebaseSettings).remoteConfigFetchTimeout
    try {
      await this.#phone.remoteConfig.fetch({ signals: this.#signals, timeout, minimumInterval })
    } catch (error) {
      log.severe('Failed to fetch and activate Remote Config', error)
    }
    await this.#read()
  }

  async #read() {
    const values = await this.#phone.remoteConfig.values().catch(() => this.#values.value ?? {})
    if (JSON.stringify(values) !== JSON.stringify(this.#values.value)) this.#values.next(values)
  }
}
