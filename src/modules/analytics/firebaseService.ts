import type { Observable } from 'rxjs'
import { FirebaseSettings } from '../../core/configuration'
import { logger } from '../../core/device/logger'
import type { ErrorReport, Measured, Measuring, Trace } from '../../core/device/measuring'
import { inTurn } from '../../core/inTurn'
import { services } from '../../core/services'
import type { TrackingConsents } from '../tracking/appTrackingService'

const log = logger('FirebaseService')

/** The one way to the services outside. Nothing passes before the member has allowed it, or after he has taken it back. */
export class FirebaseService {
  readonly #outside: Measuring
  readonly #allowed = new Set<Measured>()
  readonly #switchedOn = new Set<Measured>()
  readonly #next = inTurn()
  readonly #decided: Promise<void>
  #userId: string | null = null
  readonly #properties = new Map<string, string>()

  constructor(outside: Measuring, consents: Observable<TrackingConsents>) {
    this.#outside = outside
    this.#decided = new Promise((resolve) =>
      consents.subscribe(({ analytics, crashes }) => {
        const { analyticsLoggingEnabled, crashReportingEnabled } = services.get(FirebaseSettings)
        this.#switch('analytics', analytics && analyticsLoggingEnabled)
        this.#switch('performance', analytics && analyticsLoggingEnabled)
        this.#switch('crashes', crashes && crashReportingEnabled).then(resolve)
      }),
    )
  }

  logEvent = (name: string, parameters: Readonly<Record<string, string | number>>) =>
    this.#send('analytics', () => this.#outside.logEvent(name, parameters))
  startTrace = (name: string) => this.#send('performance', () => this.#outside.startTrace(name))
  stopTrace = (name: string, attributes: Trace['attributes']) =>
    this.#send('performance', () => this.#outside.stopTrace(name, attributes))
  recordTrace = (trace: Trace) => this.#send('performance', () => this.#outside.recordTrace(trace))
  recordError = (report: ErrorReport) => this.#send('crashes', () => this.#outside.recordError(report))

  async setUserId(id: string | null) {
    this.#userId = id
    await this.#send('analytics', () => this.#outside.setUserId('analytics', id))
    await this.#send('crashes', () => this.#outside.setUserId('crashes', id))
  }

  async setUserProperty(name: string, value: string) {
    this.#properties.set(name, value)
    await this.#send('analytics', () => this.#outside.setUserProperty(name, value))
  }

  async #send(what: Measured, call: () => Promise<void>) {
    await this.#decided
    if (this.#allowed.has(what) && this.#switchedOn.has(what)) await call()
  }

  /** Off at once for what comes from here; the services outside follow, one switch after the other. */
  async #switch(what: Measured, on: boolean) {
    if (on && this.#allowed.has(what)) return
    if (on) this.#allowed.add(what)
    else this.#allowed.delete(what)
    await this.#next(async () => {
      try {
        await this.#outside.setEnabled(what, on)
        if (on) await this.#introduce(what)
        if (on) this.#switchedOn.add(what)
        else this.#switchedOn.delete(what)
      } catch (error) {
        log.severe(`Switch ${what} ${on ? 'on' : 'off'} error`, error, { report: false })
      }
    })
  }

  /** What was said of the member while nobody listened. */
  async #introduce(what: Measured) {
    if (what === 'performance') return
    await this.#outside.setUserId(what, this.#userId)
    if (what === 'crashes') return
    for (const [name, value] of this.#properties) await this.#outside.setUserProperty(name, value)
  }
}
