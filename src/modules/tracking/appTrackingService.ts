import { BehaviorSubject, filter, type Observable } from 'rxjs'
import { logger } from '../../core/device/logger'
import { type Preferences, PreferencesService } from '../../core/device/storage'
import { services } from '../../core/services'

/** What the member allows the app to report. */
export interface TrackingConsents {
  analytics: boolean
  crashes: boolean
}
type Answer = 'TrackingConfigured' | 'TrackingAnalytics' | 'TrackingCrashes'

const log = logger('AppTrackingService')

/** Keeps the member's answer to whether his use of the app may be measured. */
export class AppTrackingService {
  readonly #consents = new BehaviorSubject<TrackingConsents | null>(null)
  /** The answer of an earlier run, then each change; without one, nothing is allowed. */
  readonly consents: Observable<TrackingConsents> = this.#consents.pipe(filter((consents) => consents !== null))
  /** Storing may fail: he is asked once a run all the same. */
  #answered = false
  /** The same app in the browser's other windows. */
  readonly #windows = new BroadcastChannel('vyr_tracking')

  constructor() {
    this.#windows.onmessage = ({ data }: MessageEvent<TrackingConsents>) => this.#consents.next(data)
    Promise.all([this.#read('TrackingAnalytics'), this.#read('TrackingCrashes')]).then(([analytics, crashes]) => {
      if (!this.#consents.value) this.#consents.next({ analytics, crashes })
    })
  }

  /** What can't be read counts as answered: nobody gets stuck at the question. */
  async isConfigured() {
    return this.#answered || this.#read('TrackingConfigured', true)
  }

  async updateTracking({ analytics, crashes }: TrackingConsents) {
    this.#answered = true
    this.#consents.next({ analytics, crashes })
    this.#windows.postMessage({ analytics, crashes })
    const preferences = services.get(PreferencesService)
    const answers = { TrackingCrashes: crashes, TrackingAnalytics: analytics, TrackingConfigured: true } as const
    try {
      for (const [key, value] of Object.entries(answers)) await preferences.set(key as Answer, value)
    } catch (error) {
      log.severe('Update tracking configuration error', error)
      throw error
    }
  }

  #read(key: Answer & keyof Preferences, fallback = false) {
    return services
      .get(PreferencesService)
      .get(key)
      .then(
        (value) => value === true,
        () => fallback,
      )
  }
}
