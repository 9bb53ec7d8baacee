import { LinkSource, OwnLinks } from '../device/links'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { DeepLinksHandlerService } from './deepLinksHandlerService'
import { guestOptions } from './guestSheets'
import type { Redirect, Target } from './link'
import { NavigationService } from './navigationService'
import type { Sheet } from './route'

/** How long a link waits for the guest to log in; a registration takes its time. */
const patience = 30 * 60_000

/** Opens the links that reach the app, as soon as its first screen shows. */
export class DeepLinkReceiver extends OwnLinks {
  readonly #redirects: ReadonlyMap<string, Redirect>
  #ready = false
  #pending: string | null = null
  #afterLogIn: { open: () => unknown; until: number } | undefined

  constructor(redirects: readonly Redirect[]) {
    super()
    this.#redirects = new Map(redirects.map((redirect) => [redirect.from.name, redirect]))
  }

  start() {
    services.get(LinkSource).links.subscribe((link) => {
      if (this.#ready) this.open(link)
      else this.#pending = link
    })
    // The link may hold a secret, and a reload shall not open it again.
    history.replaceState(history.state, '', '/')
  }

  /** The first screen shows, for a guest or for a member. */
  async handlePendingDeepLink() {
    this.#ready = true
    const link = this.#pending
    this.#pending = null
    if (link) return this.open(link)
    const waiting = this.#afterLogIn
    if (!waiting || !services.get(VyrAuthorizationService).isAuthorized) return
    this.#afterLogIn = undefined
    if (Date.now() < waiting.until) await waiting.open()
  }

  /** Answers whether the link was one of the app's and opened something. */
  async open(link: string) {
    const target = await services.get(DeepLinksHandlerService).resolve(link)
    if (target !== 'log in') return this.openTarget(target)
    this.#waitForLogIn(() => this.open(link))
    services.get(NavigationService).showSheet(guestOptions)
    return true
  }

  /** `replace`: in place of the page on top. */
  async openTarget(target: Target | null, replace = false) {
    if (!target) return false
    const navigation = services.get(NavigationService)
    const { opens, args } = target
    if ('dialog' in opens) {
      navigation.showSheet(opens as Sheet<unknown, unknown>, args)
      return true
    }
    const other = this.#redirects.get(opens.name)
    await navigation.openPage({
      route: other?.to ?? opens,
      args: other ? other.args : args,
      place: other?.alone ? 'alone' : replace ? 'insteadOfTop' : 'onTop',
      transition: 'none',
    })
    const top = navigation.open().at(-1)
    // A guest has the invitation before him; once he has logged in, he gets what he came for.
    if (top && 'screen' in top && !top.screen.definition.public) this.#waitForLogIn(() => this.openTarget(target))
    return true
  }

  #waitForLogIn(open: () => unknown) {
    if (!services.get(VyrAuthorizationService).isAuthorized) this.#afterLogIn = { open, until: Date.now() + patience }
  }
}
