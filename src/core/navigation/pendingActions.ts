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
  /** Where it goes on; null when there is nothing that this one goes on with. */
  resume: () => Promise<Target | null>
}

const log = logger('PendingActionsService')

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
    const preferences = services.get(PreferencesService)
    const useless = new Set<PendingAction['key']>()
    for (const { key, lasting, resume } of this.#actions) {
      try {
        if ((await preferences.get(key)) === null) continue
        const target = await resume()
        if (!target) {
          useless.add(key)
          continue
        }
        if (!lasting) await preferences.set(key, null)
        if (await services.get(DeepLinkReceiver).openTarget(target)) return true
      } catch (error) {
        log.severe(`Restore ${key} error`, error)
      }
    }
    for (const key of useless) await preferences.set(key, null).catch(() => undefined)
    return false
  }

  async clearAll() {
    const preferences = services.get(PreferencesService)
    for (const { key } of this.#actions) await preferences.set(key, null).catch(() => undefined)
  }
}
