import { WebLinksConfig } from '../configuration'
import { urlWithoutQuery } from '../device/links'
import { logger } from '../device/logger'
import { AppException } from '../errors'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import type { Link, Target } from './link'

const log = logger('DeepLinksHandlerService')

/** Finds what a link opens. */
export class DeepLinksHandlerService {
  readonly #links: readonly Link[]
  /** When each link came; two deliveries at one moment are one. */
  readonly #recent = new Map<string, number>()

  /** The first that matches decides. */
  constructor(links: readonly Link[]) {
    this.#links = links
  }

  /** "log in": only a member can open it, and a guest asks. `again`: it is meant, though it has just come before. */
  async resolve(link: string, again = false): Promise<Target | 'log in' | null> {
    const url = ownLink(link)
    if (!url) return null
    const name = urlWithoutQuery(link)
    const now = Date.now()
    const window = services.get(WebLinksConfig).duplicateLinkWindow
    for (const [text, time] of this.#recent) if (now - time >= window) this.#recent.delete(text)
    if (this.#recent.has(link) && !again) {
      log.severe(
        `Ignoring duplicate deep link: ${name}`,
        new AppException('Duplicated deep link', { details: { uri: name } }),
      )
      return null
    }
    this.#recent.set(link, now)
    try {
      const target = await this.#find(url)
      if (!target) {
        log.fine(`No handler found for deep link ${name}`)
        this.#recent.delete(link)
      } else if (target !== 'log in') log.fine(`Successfully handled deep link ${name}: ${target.opens.path}`)
      return target
    } catch (error) {
      log.severe(`Error handling deep link ${name}`, error)
      this.#recent.delete(link)
      return null
    }
  }

  async #find({ pathname, searchParams: query }: URL) {
    const isMember = services.get(VyrAuthorizationService).isAuthorized
    const last = decodeURIComponent(pathname.slice(pathname.lastIndexOf('/') + 1))
    for (const { path, opens, heard, for: whom, args } of this.#links) {
      if (!path.test(pathname) || (whom === 'guest' && isMember)) continue
      heard?.()
      if (!opens) continue
      if (whom === 'member' && !isMember) return 'log in'
      if (!args) return { opens }
      const found = await args({ last, query })
      if (found !== null) return { opens, args: found }
    }
    return null
  }
}

/** The link, when it is one of the app's: a bare path, "scheme://open/path", or one to our own web sites. */
function ownLink(link: string) {
  if (!URL.canParse(link, location.origin)) return null
  const url = new URL(link, location.origin)
  const { protocol, host, origin } = url
  // The iOS app lies at "capacitor://localhost", which has no origin.
  if (protocol === location.protocol && host === location.host) return url
  if (protocol !== 'http:' && protocol !== 'https:') return host === 'open' ? url : null
  const ours = services.get(WebLinksConfig).ownWebBaseUrls.map((address) => new URL(address).origin)
  return ours.includes(origin) ? url : null
}
