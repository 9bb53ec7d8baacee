import { filter, fromEvent, map, type Observable, share } from 'rxjs'

interface Outside {
  remoteConfig: true
}

const messages = fromEvent<MessageEvent<Partial<Outside>>>(new BroadcastChannel('vyr_outside'), 'message').pipe(share())

/** What a phone gets from outside at any time, a browser gets from another page at its address: the sandbox's desk. */
export const fromOutside = <K extends keyof Outside>(kind: K): Observable<Outside[K]> =>
  messages.pipe(
    map(({ data }) => data[kind]),
    filter((content) => content !== undefined),
  )
