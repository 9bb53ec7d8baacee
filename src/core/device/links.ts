import type { Observable } from 'rxjs'

/** The link that opened the app, and each that reaches it later, such as the one back from a partner's login page. */
export abstract class LinkSource {
  abstract readonly links: Observable<string>
}

/** The app's own links, which open a screen. The launcher offers it each link before a browser gets it. */
export abstract class OwnLinks {
  /** Answers whether something opened. */
  abstract open(link: string): Promise<boolean>
}

/** Nobody on the way can read or change what this page is told or says. Within the own machine nobody is on the way. */
export function isSafePage(link: string | null | undefined): link is string {
  if (!link || !URL.canParse(link)) return false
  const { protocol, hostname } = new URL(link)
  return protocol === 'https:' || (protocol === 'http:' && /(^|\.)localhost$/.test(hostname))
}

/** A link as a log may hold it: codes and tokens stand behind the first "?" or "#". */
export const urlWithoutQuery = (link: string | null | undefined) => link?.split(/[?#]/, 1)[0] ?? '-'
