import { filter, pairwise } from 'rxjs'
import { logger } from '../device/logger'
import { type Preferences, PreferencesService } from '../device/storage'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { DeepLinkReceiver } from './deepLinkReceiver'
import type { Target } from './link'

/** What a member was doing on a screen of the phone's own, such as its camera, when the system ended the app. */
export interface PendingAction {
  /** Where it was noted. */
  key: keyof Preferences
  /** It isn't over when its page opens, which forgets it in time: until then each start finds it again. */
  lasting?: true
  /**
   * Where it goes on; null when there is nothing that this one goes on with. 'not yet': nobody knows. It stays noted, and
   * is asked again for a while.
   */
  resume: () => Promise<Target | 'not yet' | null>
}

type Noted = { [K in keyof Preferences]: Preferences[K] extends string ? K : never }[keyof Preferences]

/** Notes what a member is doing; with the time, so that the next thing of its kind has a note of its own. null: it is over. */
export const notePending = (key: Noted, note: object | null) =>
  services.get(PreferencesService).set(key, note && JSON.stringify({ ...note, noted: Date.now() }))

const log = logger('PendingActionsService')
/** What a back end is still at shows in this time. */
const patience = 60_000

export class PendingActionsService {
  readonly #actions: readonly PendingAction[]
  constructor(actions: readonly PendingAction[]) {
    this.#actions = actions
  }

  /** A member's actions end with his session. */
  start() {
    const loggedOut = services.get(VyrAuthorizationService).changes.pipe(
      pairwise(),
      filter(([before, now]) => before && !now),
    )
    loggedOut.subscribe(() => this.clearAll())
  }

  /** Opens the first that can go on. Never fails. */
  async restore() {
    for (const action of this.#actions) if (await this.#resume(action, Date.now() + patience)) return true
    return false
  }

  /** `before`: what was noted at the first try. A newer note is of something that the member has begun since. */
  async #resume(action: PendingAction, until: number, before?: unknown): Promise<boolean> {
    const { key, lasting, resume } = action
    const preferences = services.get(PreferencesService)
    let noted: unknown
    try {
      noted = await preferences.get(key)
      if (noted === null || (before && noted !== before)) return false
      const target = await resume()
      const left = await preferences.get(key)
      if (left !== null && left !== noted) return false
      if (target !== 'not yet') {
        if (!target || !lasting) await preferences.set(key, null)
        return await services.get(DeepLinkReceiver).openTarget(target)
      }
    } catch (error) {
      log.severe(`Restore ${key} error`, error)
    }
    if (Date.now() < until) setTimeout(() => this.#resume(action, until, noted), 3000)
    return false
  }

  async clearAll() {
    const preferences = services.get(PreferencesService)
    for (const { key } of this.#actions) await preferences.set(key, null).catch(() => undefined)
  }
}
