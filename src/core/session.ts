import type { Observable } from 'rxjs'

/** What the core asks of the login. */
export abstract class VyrAuthorizationService {
  abstract readonly isAuthorized: boolean
  /** The present state at once, then each change. */
  abstract readonly changes: Observable<boolean>
  /** Waits for a running refresh; null without a session. */
  abstract authorizationHeader(): Promise<string | null>
  /** One refresh for all that wait. Ends the session when the back end refuses it. */
  abstract refreshToken(): Promise<void>
}
