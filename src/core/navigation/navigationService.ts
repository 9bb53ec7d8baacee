import { logger } from '../device/logger'
import type { Screen } from '../ui/screen'
import { BrowserHistory } from './browserHistory'
import type { Args, Route } from './route'

export interface Page {
  id: number
  route: Route<never>
  screen: Screen<never>
  args: unknown
}

const log = logger('NavigationService')

/** The pages that are open, the top one last. */
export class NavigationService {
  #pages: readonly Page[] = []
  readonly #listeners = new Set<() => void>()
  readonly #find: (route: Route<never>) => Promise<Screen<never>>
  readonly #history = new BrowserHistory((depth) => this.#set(this.#pages.slice(0, depth + 1)))
  #ids = 0
  #latest = 0

  /** `find` imports a screen, so that it is there before it shows. */
  constructor(find: (route: Route<never>) => Promise<Screen<never>>) {
    this.#find = find
  }

  readonly open = () => this.#pages
  readonly subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  pushNamed<A>(route: Route<A>, ...args: Args<A>) {
    return this.#open(route, args[0], (pages, page) => [...pages, page])
  }

  replaceNamed<A>(route: Route<A>, ...args: Args<A>) {
    return this.#open(route, args[0], (pages, page) => [...pages.slice(0, -1), page])
  }

  replaceAllNamed<A>(route: Route<A>, ...args: Args<A>) {
    return this.#open(route, args[0], (_, page) => [page])
  }

  back() {
    if (this.#pages.length > 1) this.#show(this.#pages.slice(0, -1))
  }

  async #open(
    route: Route<never>,
    args: unknown,
    place: (pages: readonly Page[], page: Page) => readonly Page[],
  ): Promise<void> {
    const request = ++this.#latest
    const screen = await this.#find(route)
    // A second tap while the first page was on its way: the newest wins.
    if (request !== this.#latest) return
    log.fine(`Open ${route.name}`)
    this.#show(place(this.#pages, { id: ++this.#ids, route, screen, args }))
  }

  #show(pages: readonly Page[]) {
    this.#set(pages)
    this.#history.setDepth(pages.length - 1)
  }

  #set(pages: readonly Page[]) {
    this.#pages = pages
    for (const listener of this.#listeners) listener()
  }
}
