import { Changing } from '../changing'
import { logger } from '../device/logger'
import { type ErrorDialogArguments, errorDialog } from '../dialogs/routes'
import { NetworkTimeoutException, UnclearOutcomeException } from '../errors'
import { quietMoment } from '../files/quietMoment'
import type { Screen } from '../ui/screens/screen'
import type { SheetScreen } from '../ui/screens/sheet'
import { BrowserHistory } from './browserHistory'
import { fetchPart } from './fetchPart'
import { keepPages, keptPages } from './keptPages'
import { type Args, type Route, route, type Sheet } from './route'

interface Opened {
  id: number
  args: unknown
  /** What whoever opened it gets to know; only the first counts. */
  settle: (answer: unknown) => void
  /** Closes just this one, once, with an answer for whoever opened it. */
  close: (answer?: unknown) => void
  /** As the member closes it who goes back: what he has chosen in it already counts. */
  leave: () => void
  /** Its view says what the way back has to know. */
  guard: (wayBack: WayBack) => void
  mayLeave: MayLeave
  isDeeper: () => boolean
  /** The member has typed something into a form of its own. */
  isTyped: boolean
}

type MayLeave = () => boolean | Promise<boolean>

export interface WayBack {
  /** Asked before it leaves the page or sheet. */
  mayLeave: MayLeave
  /** There are steps within it to go back. */
  isDeeper?: () => boolean
  /** What it answers all the same. */
  settled?: () => unknown
}

export interface Page extends Opened {
  route: Route<never>
  screen: Screen<never, never>
  transition: 'platform' | 'fade' | 'none'
  /** Somebody goes on with what it answers. */
  isAsked?: boolean
}

interface OpenSheet extends Opened, SheetScreen<never, never> {
  kind: Sheet<never, unknown>
}

export type Layer = Page | OpenSheet

/** Import a screen or a sheet, so that it is there before it shows. */
export interface Views {
  screen: (route: Route<never>) => Promise<Screen<never, never>>
  sheet: (sheet: Sheet<never, unknown>) => Promise<SheetScreen<never, never>>
}

interface Request {
  route: Route<never>
  args?: unknown
  place?: 'onTop' | 'insteadOfTop' | 'alone'
  transition?: Page['transition']
  isAsked?: boolean
}

const log = logger('NavigationService')
/** A file of the app that hasn't come after so long won't be waited for, in milliseconds. */
const patience = 15_000
/** A way back that comes sooner was meant for what lay there before. */
const untilRead = 500

/** The pages and sheets that are open, the top one last. */
export class NavigationService extends Changing {
  #layers: readonly Layer[] = []
  /** Requests whose view is on its way and takes long. */
  readonly #awaited = new Set<number>()
  #moved = false
  readonly #views: Views
  readonly #first: () => Route<void>
  readonly #history = new BrowserHistory((depth, moved) => this.#wentBack(depth, moved))
  readonly #kept = keptPages()
  /** With these the first page opens after a reload, since it has gone a step within itself. */
  #step: unknown
  #ids = 0
  // The newest request for a page wins, but none keeps the app from replacing all, as at the end of a session.
  #requests = 0
  #latest = 0
  #latestAlone = 0
  #latestBack = 0

  /** `first` names the page under all others, for whoever uses the app now. */
  constructor(views: Views, first: () => Route<void>) {
    super()
    this.#views = views
    this.#first = first
  }

  readonly layers = () => this.#layers
  /** The view that the member asked for is on its way, and takes long. He `must` wait where nothing else may stay open. */
  readonly loading = () => this.#awaited.size > 0 && (this.#awaited.has(this.#latestAlone) ? 'must' : 'may')
  /** He would rather go on with what is there. */
  readonly giveUp = () => this.#takeBack()
  /** What has just closed went with the phone's own movement. */
  readonly moved = () => this.#moved

  /** Done as soon as the page shows. */
  async pushNamed<A>(route: Route<A, unknown>, ...[args]: Args<A>) {
    await this.openPage({ route, args })
  }

  /** The new page answers for the one whose place it takes. */
  async replaceNamed<A>(route: Route<A, unknown>, ...[args]: Args<A>) {
    await this.openPage({ route, args, place: 'insteadOfTop' })
  }

  async replaceAllNamed<A>(route: Route<A, unknown>, ...[args]: Args<A>) {
    await this.openPage({ route, args, place: 'alone' })
  }

  /** The first page alone, whatever was open over it. */
  openFirst() {
    return this.replaceAllNamed(this.#first())
  }

  /** Answers what the page closes with; nothing when the member goes back. */
  async pushForResult<A, R>(route: Route<A, R>, ...[args]: Args<A>): Promise<R | undefined> {
    const opened = await this.openPage({ route, args, isAsked: true })
    return opened?.answer as Promise<R | undefined>
  }

  /** Answers what the member chose, once; nothing when the sheet was closed without a choice. */
  async showSheet<A, R>(sheet: Sheet<A, R>, ...[args]: Args<A>): Promise<R | undefined> {
    const request = ++this.#requests
    const view = await this.#arrival(() => this.#views.sheet(sheet), request)
    // It tells what has come of something: whoever went back just before hasn't read it.
    const isNews = !!view?.sheet.feedback
    if (!view || (this.#latestBack > request && !isNews)) return undefined
    log.fine(`Open ${sheet.path}`)
    const { opened, answer } = this.#opened(args)
    const readFrom = performance.now() + (isNews ? untilRead : 0)
    const mayLeave = () => performance.now() >= readFrom && opened.mayLeave()
    this.#show([...this.#layers, { ...opened, ...view, mayLeave, kind: sheet }])
    return answer as Promise<R | undefined>
  }

  /**
   * Fetches the views of pages and sheets, so that they open at once, whatever the network is like then. Never fails:
   * where one can't be had, the answer has nothing.
   */
  prepare(...kinds: readonly (Route<never> | Sheet<never, unknown>)[]) {
    const views = kinds.map((kind) => {
      const view: Promise<unknown> = 'dialog' in kind ? this.#views.sheet(kind) : this.#views.screen(kind)
      return view.catch((error) => {
        log.info(`${kind.path} comes when it opens: ${error}`)
      })
    })
    return Promise.all(views)
  }

  async openPage({ route, args, place = 'onTop', transition = route.transition ?? 'platform', isAsked }: Request) {
    const request = ++this.#requests
    this.#latest = request
    if (place === 'alone') this.#latestAlone = request
    const screen = await this.#arrival(() => this.#views.screen(route), request)
    // The member has chosen something else meanwhile, or gone back.
    if (!screen || request !== (place === 'alone' ? this.#latestAlone : this.#latest)) return undefined
    log.fine(`Open ${route.path}`)
    const { opened, answer } = this.#opened(args)
    const above = this.#layers.filter(mustBeRead)
    const others = this.#layers.filter((layer) => !above.includes(layer))
    // With the page go the sheets over it.
    const top = others.findLastIndex((layer) => 'route' in layer)
    if (place === 'insteadOfTop') others[top]?.settle(answer)
    const below = { onTop: others, insteadOfTop: others.slice(0, top), alone: [] }[place]
    // What the last tap on a page that goes now has asked for doesn't come over this one.
    if (place === 'alone') this.#forgetPages()
    this.#show([...below, { ...opened, route, screen, transition, isAsked }, ...above])
    // That the network is missing must be said without it.
    if (place === 'alone') quietMoment().then(() => this.prepare(errorDialog))
    return { answer }
  }

  /** The first page, and over it those that were open before a reload. */
  async start() {
    const first: Route<never> = this.#first()
    const [bottom, ...others] = this.#kept.splice(0)
    const isKept = bottom?.name === first.name
    await this.openPage({ route: first, args: isKept ? bottom.args : undefined, place: 'alone' })
    if (!isKept) return
    for (const { name, args } of others) await this.openPage({ route: route(name), args, transition: 'none' })
  }

  /** The member has the same pages before him again. */
  loadAnew() {
    // What holds the database on iPhones holds them too, and may have forgotten them.
    this.#keep()
    location.reload()
  }

  /** One page or sheet less; the last page gives way to the first. False: only the app itself is left to leave. */
  async back() {
    const waited = this.loading() === 'may'
    this.#takeBack()
    const top = this.#layers.at(-1)
    if (!top || (this.#layers.length === 1 && this.#isFirst(top) && !top.isDeeper())) return waited
    if (await top.mayLeave()) top.leave()
    return true
  }

  /** The view of a route, for a page that holds others, such as a tab. */
  screenOf<A>(route: Route<A, unknown>) {
    return this.fetchPart(() => this.#views.screen(route))
  }

  /** A part of the app, such as a view or the map. `isWanted` says whether anybody still waits for it. */
  fetchPart<T>(load: () => Promise<T>, isWanted = () => true) {
    return fetchPart(load, () => isWanted() && this.#startAnew())
  }

  /** The open pages come back. Not where the member would lose what he has typed, nor when it has just been of no use. */
  #startAnew() {
    const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    const isSecond = start?.type === 'reload' && performance.now() < 60_000
    if (isSecond || this.#layers.some(({ isTyped }) => isTyped)) return false
    this.loadAnew()
    return true
  }

  /**
   * The first page has gone a step within itself: the phone's way back now leads there before it leaves the app, and
   * after a reload the page opens with `args`.
   */
  stepped(args?: unknown) {
    this.#step = args
    this.#keep()
    this.#history.setDepth(this.#depth)
  }

  get #depth() {
    const depth = this.#layers.length - 1 + (this.#layers[0]?.isDeeper() ? 1 : 0)
    // Whoever waits on the first page for another one gives that up by going back, and stays in the app. And a step that is
    // made this soon after his tap is one that Safari's button doesn't pass over.
    return depth || (this.loading() === 'may' ? 1 : 0)
  }

  /** It is over, or given up: what has come shows first. */
  #endWaiting() {
    this.changed()
    setTimeout(() => this.#history.setDepth(this.#depth))
  }

  /** Back to what lies under this page. */
  popThrough(route: Route<never>) {
    const at = this.#layers.findLastIndex((layer) => 'route' in layer && layer.route.name === route.name)
    if (at > 0) this.#show(this.#layers.slice(0, at))
    else if (at === 0) this.replaceAllNamed(this.#first())
  }

  #isFirst(layer: Layer) {
    return 'route' in layer && layer.route.name === this.#first().name
  }

  /** Whatever is still on its way doesn't open any more. */
  #takeBack() {
    this.#forgetPages()
    this.#latestBack = this.#latest
  }

  /** Pages that are still on their way don't open any more, but for one that replaces all. */
  #forgetPages() {
    this.#latest = ++this.#requests
    if (!this.#awaited.size) return
    for (const request of this.#awaited) if (request !== this.#latestAlone) this.#awaited.delete(request)
    this.#endWaiting()
  }

  /** The browser has already gone back: where something asks first, it comes forward again. */
  async #wentBack(depth: number, moved: boolean) {
    this.#takeBack()
    while (this.#depth > depth) {
      const top = this.#layers.at(-1)!
      const answer = top.mayLeave()
      if (answer !== true) {
        this.#history.setDepth(this.#depth)
        if (await answer) top.leave()
        return
      }
      this.#set(this.#layers.slice(0, -1), moved)
    }
  }

  /** What was asked for, or nothing and a word to the member. */
  async #arrival<V>(load: () => Promise<V>, request: number): Promise<V | undefined> {
    // A view that is there already comes before any second tap.
    const slow = setTimeout(() => {
      this.#awaited.add(request)
      this.changed()
      this.#history.setDepth(this.#depth)
    }, 30)
    let tooSlow: ReturnType<typeof setTimeout> | undefined
    let isAwaited = true
    const late = new Promise<never>((_, reject) => {
      // Browsers wait for minutes. Whoever has logged out must not find himself where he was.
      if (request !== this.#latestAlone)
        tooSlow = setTimeout(() => reject(new NetworkTimeoutException('A view doesn’t come')), patience)
    })
    const view = this.fetchPart(load, () => isAwaited && this.#latestBack <= request)
    try {
      return await Promise.race([view, late])
    } catch (error) {
      if (!this.#layers.length) throw error
      log.severe('Open error', error)
      // He has gone back meanwhile, and waits for nothing any more.
      if (this.#latestBack > request) return undefined
      this.#views.sheet(errorDialog).then(
        () => this.showSheet(errorDialog, { error }),
        () => undefined,
      )
      return undefined
    } finally {
      isAwaited = false
      clearTimeout(slow)
      clearTimeout(tooSlow)
      if (this.#awaited.delete(request)) this.#endWaiting()
    }
  }

  #opened(args: unknown) {
    const id = ++this.#ids
    let settle: (result: unknown) => void
    const answer = new Promise<unknown>((resolve) => {
      settle = resolve
    })
    const close = (result?: unknown) => {
      const rest = this.#layers.filter((layer) => layer.id !== id)
      // Whoever opened it goes on over the first page.
      if (!rest.length) return settle(this.openFirst().then(() => result))
      settle(result)
      if (rest.length < this.#layers.length) this.#show(rest)
    }
    let wayBack: WayBack = { mayLeave: () => true }
    const opened: Opened = {
      id,
      args,
      settle: (result) => settle(result),
      close,
      leave: () => close(wayBack.settled?.()),
      guard: (said) => {
        wayBack = said
      },
      mayLeave: () => wayBack.mayLeave(),
      isDeeper: () => !!wayBack.isDeeper?.(),
      isTyped: false,
    }
    return { opened, answer }
  }

  #show(layers: readonly Layer[]) {
    this.#set(layers)
    this.#history.setDepth(this.#depth)
  }

  #set(layers: readonly Layer[], moved = false) {
    const gone = this.#layers.filter((layer) => !layers.includes(layer))
    if (layers[0] !== this.#layers[0]) this.#step = undefined
    this.#layers = layers
    this.#moved = moved
    this.#keep()
    for (const layer of gone) layer.leave()
    this.changed()
  }

  #keep() {
    const [first, ...others] = this.#layers
    if (first) keepPages([{ ...first, args: this.#step ?? first.args }, ...others])
  }
}

/** That something may be booked already: it stays over each page that opens, also at the end of a session. */
const mustBeRead = (layer: Layer) =>
  'kind' in layer &&
  layer.kind.path === errorDialog.path &&
  (layer.args as ErrorDialogArguments).error instanceof UnclearOutcomeException
