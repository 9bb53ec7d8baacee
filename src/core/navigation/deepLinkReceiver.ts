import { LinkSource, OwnLinks } from '../device/links'
import { showQuestion } from '../dialogs/dialogs'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { t } from '../translations/texts'
import { DeepLinksHandlerService } from './deepLinksHandlerService'
import { guestOptions } from './guestSheets'
import type { Redirect, Target } from './link'
import { type Layer, NavigationService } from './navigationService'
import type { Sheet } from './route'

/** How long a link waits for the guest to log in; a registration takes its time. */
const patience = 30 * 60_000

/** Opens the links that reach the app, as soon as its first screen shows. */
export class DeepLinkReceiver extends OwnLinks {
  readonly #redirects: ReadonlyMap<string, Redirect>
  #ready = false
  /** The last that came while the member had something else to do first. */
  #waiting: (() => unknown) | undefined
  #afterLogIn: { open: () => unknown; until: number } | undefined

  constructor(redirects: readonly Redirect[]) {
    super()
    this.#redirects = new Map(redirects.map((redirect) => [redirect.from.name, redirect]))
  }

  start() {
    services.get(LinkSource).links.subscribe((link) => {
      const open = () => this.#follow(link)
      if (this.#ready) open()
      else this.#waiting = open
    })
    services.get(NavigationService).subscribe(() => this.#openWaiting())
    // The link may hold a secret, and a reload shall not open it again.
    history.replaceState(history.state, '', '/')
  }

  /** The first screen shows, for a guest or for a member. */
  async handlePendingDeepLink() {
    this.#ready = true
    if (this.#waiting) return this.#openWaiting()
    const waiting = this.#afterLogIn
    if (!waiting || !services.get(VyrAuthorizationService).isAuthorized) return
    this.#afterLogIn = undefined
    if (Date.now() < waiting.until) await waiting.open()
  }

  /** Answers whether the link was one of the app's and opened something. */
  open(link: string) {
    return this.#follow(link, { tapped: true })
  }

  /**
   * `tapped`: the member has asked for it on the page that he has before him. `onTop`: that page stays under it, also where a
   * link would lead to a tab.
   */
  async openTarget(target: Target | null, { tapped = false, onTop = false } = {}): Promise<boolean> {
    if (!target) return false
    const { opens, args, answered } = target
    if ('dialog' in opens) {
      this.#whenFree(() => services.get(NavigationService).showSheet(opens as Sheet<unknown, unknown>, args), tapped)
      return true
    }
    const redirect = this.#redirects.get(opens.name)
    const other = onTop && redirect?.alone ? undefined : redirect
    const route = other?.to ?? opens
    const open = async () => {
      const navigation = services.get(NavigationService)
      const top = navigation.layers().at(-1)
      const isThere = top && 'route' in top && top.route.name === route.name
      // The member has it before him already: a second one would only be in the way back. Another page in place of the
      // link's own is the same however he has opened it.
      if (isThere && !other?.alone && (other || isSame(top.args, args))) return
      if (other?.alone && !(await mayCloseAll(navigation.layers()))) return
      const opened = await navigation.openPage({
        route,
        args: other ? other.args : args,
        place: other?.alone ? 'alone' : 'onTop',
        transition: 'none',
      })
      if (answered) opened?.answer.then(answered)
      if (services.get(VyrAuthorizationService).isAuthorized) return
      const screen = await navigation.screenOf(opens).catch(() => undefined)
      // A guest has the invitation before him; once he has logged in, he gets what he came for.
      if (screen && !screen.definition.public) this.#waitForLogIn(() => this.openTarget(target))
    }
    await this.#whenFree(open, route.first || (tapped && !other?.alone))
    return true
  }

  async #follow(link: string, { tapped = false, again = false } = {}) {
    const target = await services.get(DeepLinksHandlerService).resolve(link, tapped || again)
    if (target !== 'log in') return this.openTarget(target, { tapped })
    this.#waitForLogIn(() => this.#follow(link, { again: true }))
    this.#whenFree(() => services.get(NavigationService).showSheet(guestOptions), tapped)
    return true
  }

  /** At once, or when the member has done what comes first. */
  #whenFree(open: () => unknown, anyway = false) {
    if (anyway || isFree()) return open()
    this.#waiting = open
  }

  #openWaiting() {
    const open = this.#waiting
    if (!open || !this.#ready || !isFree()) return
    this.#waiting = undefined
    return open()
  }

  #waitForLogIn(open: () => unknown) {
    this.#afterLogIn = { open, until: Date.now() + patience }
  }
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

function isFree() {
  const layers = services.get(NavigationService).layers()
  return layers.length > 0 && !layers.some((layer) => 'route' in layer && layer.route.first)
}

/** What the member has typed isn't thrown away behind his back. */
const mayCloseAll = async (layers: readonly Layer[]) =>
  !layers.some(({ isTyped }) => isTyped) ||
  showQuestion({ title: t('core.common.leave.title'), message: t('core.common.leave.message') })
