import type { Observable } from 'rxjs'

/** Tells when the member leaves the app for another one, and when he is back. */
export abstract class AppLifecycle {
  abstract readonly changes: Observable<'paused' | 'resumed'>
}
