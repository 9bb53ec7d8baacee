import { BehaviorSubject, filter, firstValueFrom, type Observable, Subscription } from 'rxjs'
import type { AnalyticsItem } from '../../analytics'
import { Changing } from '../../changing'
import { networkReturns } from '../../device/connectivity'
import { logger } from '../../device/logger'
import { showErrorDialog } from '../../dialogs/dialogs'
import { UnclearOutcomeException } from '../../errors'
import { type Followed, follow } from '../../follow'
import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'

const log = logger('ScreenModel')

/** A screen's way to run an action of one of its parts: with the ring, and with its failure shown. */
export type Act = (action: () => Promise<unknown>) => Promise<unknown>

/** The state of one screen. What it subscribes to goes with it. */
export abstract class VyrScreenModel extends Changing {
  /** Loading what the screen shows. */
  busy = this.load !== VyrScreenModel.prototype.load
  /** A member's action is running. */
  actionInProgress = false
  /** What he reads meanwhile. */
  actionText: string | undefined
  /** Why there is nothing to show. */
  error: unknown = null
  /** Why the last action failed, until the member has seen it. */
  actionError: unknown = null
  /** It can't learn how things stand now: what it shows may be old. */
  isOutdated = false
  /** It is on top, and the member hasn't left the app. */
  readonly seen = new BehaviorSubject(false)

  #owned = new Subscription()
  #waiting = 0
  /** Why there was nothing to show before a quiet reload; it holds until that has brought something. */
  #lastError: unknown = null

  /** Subscribes to what the screen shows, or fetches it. */
  load(): void | Promise<void> {}

  /** Pull to refresh: fetches anew what the screen shows. */
  async refresh() {}

  /** What the screen is about, for analytics; without one, the screen itself. */
  get analyticsItem(): AnalyticsItem | undefined {
    return undefined
  }

  /** What it shows now, where it has several things to show one after the other. */
  get step(): string | undefined {
    return undefined
  }

  /** Asked before the way back leaves the screen; one that has steps may go a step back instead. */
  mayLeave(): boolean | Promise<boolean> {
    return true
  }

  /** It has taken steps of its own, which the way back retraces before it leaves the app. */
  get isDeeper() {
    return false
  }

  /** The screen is the one on top: it has just opened, or what covered it has gone. */
  onShown() {}

  /** Another page covers the screen, or it closes. */
  onHidden() {}

  /** The member has come back to the app, to this screen. */
  onResumedShown() {}

  /** Loading has failed. */
  protected onFailed() {}

  /** The member is back, from another page or another app: what the screen shows may have grown old meanwhile. */
  onReturned() {}

  /** The member has left the app from this screen. */
  onPausedShown() {}

  get canRefresh() {
    return this.refresh !== VyrScreenModel.prototype.refresh
  }

  /** Loads for the first time, or goes on after its end, as a part of a page does that comes into view again. */
  begin() {
    if (this.isDisposed) this.#owned = new Subscription()
    this.reload()
  }

  /** Loads from the start; `quietly` keeps what is on the screen meanwhile. */
  reload({ quietly = false } = {}) {
    // Often an answer comes first, and the member has left meanwhile.
    if (this.isDisposed) return
    this.#owned.unsubscribe()
    this.#owned = new Subscription()
    this.#waiting = 0
    this.#lastError = quietly ? this.error : null
    if (!quietly) {
      this.busy = this.load !== VyrScreenModel.prototype.load
      this.error = null
    }
    const { came, failed } = this.#expect()
    try {
      const loading = this.load()
      if (loading) loading.then(came, failed)
      else came()
    } catch (error) {
      failed(error)
    }
    this.changed()
  }

  /** Ends all that the model owns, and at once what it would own later. */
  dispose() {
    this.#owned.unsubscribe()
  }

  get isDisposed() {
    return this.#owned.closed
  }

  /** Pull to refresh, from any state: what is there stays when it fails. */
  async pull() {
    try {
      await this.refresh()
      if (this.error) this.reload()
    } catch (error) {
      log.severe('Pull to refresh failed with error', error)
    }
  }

  /** What has come can't be shown. */
  fail(error: unknown) {
    log.severe('View error', error)
    this.error = error
    this.changed()
  }

  dismissActionError() {
    this.actionError = null
    this.changed()
  }

  /**
   * Before another page takes the place of this one: else it would take that of what has come over it. Answers whether this
   * one is still open.
   */
  protected async untilSeen() {
    await firstValueFrom(this.seen.pipe(filter(Boolean)))
    return !this.isDisposed
  }

  protected own(end: () => void) {
    this.#owned.add(end)
  }

  /** The screen is busy until each watched stream has given its first value. */
  protected watch<T>(stream: Observable<T>, take: (value: T) => void) {
    if (this.#owned.closed) return
    const { came, failed } = this.#expect()
    const next = (value: T) => {
      try {
        take(value)
        came()
      } catch (error) {
        failed(error)
      }
    }
    this.#owned.add(stream.subscribe({ next, error: failed }))
  }

  /** For what the screen can do without: it waits for none of it, and shows it when it comes. */
  protected watchBeside<T>(stream: Observable<T>, take: (value: T) => void) {
    if (this.#owned.closed) return
    const next = (value: T) => {
      take(value)
      this.changed()
    }
    this.#owned.add(stream.subscribe({ next, error: (error) => log.info(`The screen goes without: ${error}`) }))
  }

  /**
   * For what others decide, such as a payment: what has become of it shows soon, as long as the member sees the screen.
   * Call it in the constructor: it goes on whatever is loaded anew, and ends with the screen.
   */
  protected follow(what: Followed) {
    follow(what, this.seen).subscribe((answered) => {
      if (this.isOutdated !== answered) return
      this.isOutdated = !answered
      this.changed()
    })
  }

  /** Runs a member's action: one at a time, its failure shown. Answers whether it succeeded. */
  protected async act(action: () => Promise<unknown>, text?: string) {
    if (this.actionInProgress) return false
    this.actionInProgress = true
    this.actionText = text
    this.actionError = null
    this.changed()
    try {
      await action()
      return true
    } catch (error) {
      log.severe('Action error', error)
      const left = this.isDisposed
      const unclear = error instanceof UnclearOutcomeException
      if (unclear && !left) await this.leadAway()
      // Whoever has gone on believes that it succeeded.
      if (unclear || left) showErrorDialog(error)
      else if (!left) this.actionError = error
      return false
    } finally {
      this.actionInProgress = false
      this.changed()
    }
  }

  /** An action may have been done that the member must not repeat unawares: away from its button. */
  protected leadAway(): void | Promise<void> {
    return services.get(NavigationService).openFirst()
  }

  /** One of the things that the screen waits for; what comes after another load has begun counts no more. */
  #expect() {
    const owned = this.#owned
    let waiting = true
    this.#waiting++
    const came = () => {
      if (owned !== this.#owned) return
      if (waiting) this.#waiting--
      waiting = false
      if (!this.#waiting) {
        this.busy = false
        if (this.error === this.#lastError) this.error = null
      }
      this.changed()
    }
    const failed = (error: unknown) => {
      log.severe('Load error', error)
      if (owned !== this.#owned) return
      this.busy = false
      this.error = error
      this.onFailed()
      this.changed()
    }
    return { came, failed }
  }
}

/**
 * For what shows things as they stand: when the member comes back, after a moment or days, what has grown old is fetched
 * behind what is there; what couldn't be had without a network comes when that is back. Its `load` only watches; what he
 * has chosen on the page stays.
 */
export abstract class FreshScreenModel extends VyrScreenModel {
  override onReturned() {
    this.reload({ quietly: true })
  }

  protected override onFailed() {
    const back = networkReturns().subscribe(() => this.error && this.reload({ quietly: true }))
    this.own(() => back.unsubscribe())
  }
}
