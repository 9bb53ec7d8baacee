import { logger } from '../device/logger'
import type { Screen } from '../ui/screen'
import type { SheetScreen } from '../ui/sheet'
import { BrowserHistory } from './browserHistory'
import type { Args, Route, Sheet } from './route'

export interface Page {
  id: number
  name: string
  screen: Screen<never>
  args: unknown
}

export interface OpenSheet {
  id: number
  name: string
  sheet: SheetScreen<never, never>['sheet']
  args: unknown
  close: (result?: unknown) => void
}

export type Layer = Page | OpenSheet

/** Import a screen or a sheet, so that it is there before it shows. */
export interface Views {
  screen: (route: Route<never>) => Promise<Screen<never>>
  sheet: (sheet: Sheet<never, unknown>) => Promise<SheetScreen<never, never>>
}

const log = logger('NavigationService')

/** The pages and sheets that are open, the top one last. */
export class NavigationService {
  #layers: readonly Layer[] = []
  readonly #listeners = new Set<() => void>()
  readonly #views: Views
  readonly #history = new BrowserHistory((depth) => this.#set(this.#layers.slice(0, depth + 1)))
  #ids = 0
  #latest = 0

  constructor(views: Views) {
    this.#views = views
  }

  readonly open = () => this.#layers
  readonly subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  pushNamed<A>(route: Route<A>, ...args: Args<A>) {
    return this.#open(route, args[0], (layers, page) => [...layers, page])
  }

  replaceNamed<A>(route: Route<A>, ...args: Args<A>) {
    return this.#open(route, args[0], (layers, page) => [...layers.slice(0, -1), page])
  }

  replaceAllNamed<A>(route: Route<A>, ...args: Args<A>) {
    return this.#open(route, args[0], (_, page) => [page])
  }

  /** Answers what the member chose, once; nothing when the sheet was closed without a choice. */
  async showSheet<A, R>(sheet: Sheet<A, R>, ...args: Args<A>): Promise<R | undefined> {
    const view = await this.#views.sheet(sheet)
    log.fine(`Show ${sheet.name}`)
    return new Promise<R | undefined>((answer) => {
      const id = ++this.#ids
      const close = (result?: unknown) => {
        answer(result as R | undefined)
        if (this.#layers.some((layer) => layer.id === id)) this.#show(this.#layers.filter((layer) => layer.id !== id))
      }
      this.#show([...this.#layers, { id, name: sheet.name, sheet: view.sheet, args: args[0], close }])
    })
  }

  back() {
    if (this.#layers.length > 1) this.#show(this.#layers.slice(0, -1))
  }

  async #open(
    route: Route<never>,
    args: unknown,
    place: (layers: readonly Layer[], page: Page) => readonly Layer[],
  ): Promise<void> {
    const request = ++this.#latest
    const screen = await this.#views.screen(route)
    // A second tap while the first page was on its way: the newest wins.
    if (request !== this.#latest) return
    log.fine(`Open ${route.name}`)
    this.#show(place(this.#layers, { id: ++this.#ids, name: route.name, screen, args }))
  }

  #show(layers: readonly Layer[]) {
    this.#set(layers)
    this.#history.setDepth(layers.length - 1)
  }

  #set(layers: readonly Layer[]) {
    const gone = this.#layers.filter((layer) => !layers.includes(layer))
    this.#layers = layers
    for (const layer of gone) if ('close' in layer) layer.close()
    for (const listener of this.#listeners) listener()
  }
}
