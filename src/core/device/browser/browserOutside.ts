import { filter, fromEvent, map, type Observable, share } from 'rxjs'
import type { LocalNotification, RemoteMessage, Tap } from '../push'

/** What the desk does to the phone … */
interface Outside {
  remoteConfig: true
  token: string
  received: RemoteMessage
  opened: RemoteMessage
  tapped: Tap
}
/** … and what it sees of it. */
interface Shown {
  notification: Omit<LocalNotification, 'picture'> & { picture?: string }
  badge: number
}

const channel = new BroadcastChannel('vyr_outside')
const messages = fromEvent<MessageEvent<Partial<Outside>>>(channel, 'message').pipe(share())

/** What reaches a phone from outside reaches a browser from another page at its address: the sandbox's desk. */
export const fromOutside = <K extends keyof Outside>(kind: K): Observable<Outside[K]> =>
  messages.pipe(
    map(({ data }) => data[kind]),
    filter((content) => content !== undefined),
  )

export const toOutside = (shown: Partial<Shown>) => channel.postMessage(shown)
