import { from } from 'rxjs'
import { PreferencesService } from '../../core/device/storage'
import { services } from '../../core/services'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import { UserSessionService } from '../authorization/userSessionService'

export interface Notice {
  title?: string
  message?: string
}

/** Leads a newcomer through some pages to the ways in. Whoever has seen them starts there the next time. */
export class WalkthroughScreenModel extends VyrScreenModel {
  page = 0
  /** The page with the ways in. */
  protected readonly last: number
  readonly #notice: Notice

  constructor(last: number, notice: Notice = {}) {
    super()
    this.last = last
    this.#notice = notice
  }

  /** Whoever has come so far has seen it all. */
  protected get enough() {
    return this.last
  }

  override load() {
    this.watch(from(services.get(PreferencesService).get('walkthroughCompleted')), (completed) => {
      this.page = completed ? this.last : 0
      const { title = '', message } = this.#notice
      if (message) showSnackbar(message, { title, delay: 200 })
    })
  }

  get canSkip() {
    return this.page < this.enough
  }

  skip() {
    this.show(this.last)
  }

  show(page: number) {
    this.page = page
    if (page >= this.enough) this.complete()
    this.changed()
  }

  continueAsGuest() {
    return this.act(() => services.get(UserSessionService).startGuestSession())
  }

  protected complete() {
    // The storage has logged why, and the worst that follows is a page seen twice.
    services
      .get(PreferencesService)
      .set('walkthroughCompleted', true)
      .catch(() => undefined)
  }
}
