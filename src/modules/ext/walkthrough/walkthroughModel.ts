import { from } from 'rxjs'
import { PreferencesService } from '../../../core/device/storage'
import { services } from '../../../core/services'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { showSnackbar } from '../../../core/ui/screens/snackbar'
import { UserSessionService } from '../../authorization/userSessionService'

interface Notice {
  title?: string
  message?: string
}

/** The page with the ways in. Whoever has seen the others starts there the next time. */
const lastPage = 4

export class ExtWalkthroughScreenModel extends VyrScreenModel {
  page = 0
  readonly #notice: Notice
  constructor(notice: Notice = {}) {
    super()
    this.#notice = notice
  }

  override load() {
    this.watch(from(services.get(PreferencesService).get('walkthroughCompleted')), (completed) => {
      this.page = completed ? lastPage : 0
      const { title = '', message } = this.#notice
      if (message) showSnackbar(message, { title, delay: 200 })
    })
  }

  get canSkip() {
    return this.page < lastPage - 1
  }

  next() {
    this.show(Math.min(this.page + 1, lastPage))
    this.#complete()
  }

  skip() {
    this.show(lastPage)
  }

  show(page: number) {
    this.page = page
    if (page >= lastPage - 1) this.#complete()
    this.changed()
  }

  continueAsGuest() {
    return this.act(() => services.get(UserSessionService).startGuestSession())
  }

  #complete() {
    // The storage has logged why, and the worst that follows is a page seen twice.
    services
      .get(PreferencesService)
      .set('walkthroughCompleted', true)
      .catch(() => undefined)
  }
}
