import { filter, NEVER, type Observable, startWith } from 'rxjs'
import { services } from '../services'

/** Tells when the member leaves the app for another one, and when he is back. */
export abstract class AppLifecycle {
  abstract readonly changes: Observable<'paused' | 'resumed'>
}

/** Now, and each time that he is back. */
export const visits = (): Observable<unknown> =>
  (services.find(AppLifecycle)?.changes ?? NEVER).pipe(
    filter((change) => change === 'resumed'),
    startWith(null),
  )
