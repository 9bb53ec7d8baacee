import { firstValueFrom, skip } from 'rxjs'
import { AnalyticsService } from '../../../core/analytics'
import { AppLifecycle } from '../../../core/device/lifecycle'
import { logger } from '../../../core/device/logger'
import { KeychainService, PreferencesService } from '../../../core/device/storage'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'

const log = logger('ExtSessionTrackingService')
const idLength = 36
const alphabet = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789'
const longestTimer = 2 ** 31 - 1
/** Each call opens a new window; writing that down so often would only cost time. */
const writtenEvery = 10_000

/** One id for all calls of a visit: "member-time-station-random". It ends after a while without a call. */
export class ExtSessionTrackingService {
  #trackingId: string | null = null
  #location = '0'
  #expiration = 15 * 60_000
  #timer: ReturnType<typeof setTimeout> | undefined
  #writtenAt = 0
  #inBackground = false
  #started: Promise<void> | undefined

  /** Takes up the id of the last run while its time isn't over. Never fails. */
  initialize() {
    this.#started ??= this.#initialize()
    return this.#started
  }

  async #initialize() {
    const minutes = services.get(ParametersService).watch('TRACKING_ID_EXPIRATION_IN_MINUTES')
    await this.#guarded('Initialize session tracking failed', async () => {
      this.#expire(await firstValueFrom(minutes))
      minutes.subscribe((changed) => this.#expire(changed))
      services.get(AppLifecycle).changes.subscribe((state) => this.#follow(state))
      services
        .get(VyrAuthorizationService)
        .changes.pipe(skip(1))
        .subscribe(() => this.resetTrackingId())
      this.#trackingId = await services.get(PreferencesService).get('sessionTrackingId')
      this.#tell()
      await this.#resume()
    })
  }

  /** For a call: opens a new window. */
  async getTrackingId() {
    await this.initialize()
    if (this.#trackingId && !this.#inBackground) this.#startWindow()
    return this.#trackingId
  }

  /** The station at which the member is about to pay. */
  async updateLocation(locationId: string) {
    this.#location = locationId.replaceAll('-', '_')
    const [member, time, station] = this.#trackingId?.split('-') ?? []
    if (!time) return log.warning('Update session tracking location failed: tracking ID is null')
    if (station === this.#location) return
    await this.#guarded('Update session tracking location failed', () =>
      this.#take(withRandomEnd(`${member}-${time}-${this.#location}-`)),
    )
  }

  /** Another member, or none. */
  async resetTrackingId() {
    await this.#guarded('Reset session tracking ID failed', () => this.#renew())
  }

  #expire(minutes: number) {
    this.#expiration = Math.min(minutes * 60_000, longestTimer)
  }

  #follow(state: 'paused' | 'resumed') {
    this.#inBackground = state === 'paused'
    if (this.#inBackground) clearTimeout(this.#timer)
    else this.#guarded('Session tracking app lifecycle handle failed', () => this.#resume())
  }

  /** Goes on with what is left of the window. */
  async #resume() {
    const since = await services.get(PreferencesService).get('sessionTrackingTimerCreationDate')
    if (!this.#trackingId) return this.#renew()
    if (since === null) return this.#startWindow()
    const left = this.#expiration - (Date.now() - since)
    if (left > 0) this.#startTimer(left)
    else await this.#renew()
  }

  async #renew() {
    this.#location = '0'
    this.#startWindow()
    await this.#take(withRandomEnd(`${await memberId()}-${Date.now()}-${this.#location}-`))
  }

  async #take(trackingId: string) {
    this.#trackingId = trackingId
    this.#tell()
    await services.get(PreferencesService).set('sessionTrackingId', trackingId)
  }

  #tell() {
    if (this.#trackingId) services.find(AnalyticsService)?.setUserProperty('tracking_id', this.#trackingId)
  }

  #startWindow() {
    this.#startTimer(this.#expiration)
    const now = Date.now()
    if (now - this.#writtenAt < writtenEvery) return
    this.#writtenAt = now
    services
      .get(PreferencesService)
      .set('sessionTrackingTimerCreationDate', now)
      .catch((error) => log.severe('Set timer creation date failed', error))
  }

  #startTimer(time: number) {
    clearTimeout(this.#timer)
    this.#timer = setTimeout(() => this.#guarded('Session tracking timeout handle failed', () => this.#renew()), time)
  }

  async #guarded(message: string, action: () => Promise<unknown> | undefined) {
    try {
      await action()
    } catch (error) {
      log.severe(message, error)
    }
  }
}

async function memberId() {
  if (!services.get(VyrAuthorizationService).isAuthorized) return 0
  try {
    const stored = await services.get(KeychainService).get('AuthorizationUser')
    return (JSON.parse(stored ?? '{}') as { id?: number }).id ?? 0
  } catch {
    return 0
  }
}

const withRandomEnd = (start: string) =>
  start +
  Array.from(
    { length: Math.max(0, idLength - start.length) },
    () => alphabet[Math.floor(Math.random() * alphabet.length)],
  ).join('')
