import type { Observable } from 'rxjs'

/** What the core asks of the login. */
export abstract class VyrAuthorizationService {
  abstract readonly isAuthorized: boolean
  /** His number at the back ends, as soon as the phone has read it. */
  abstract readonly memberId: number | null
  /** The letter of the social account with which the member logged in; null after a password. */
  abstract readonly socialChannel: string | null
  /** The present state at once, then each change. */
  abstract readonly changes: Observable<boolean>
  /** How many sessions have ended in this run: a call that began in one of them is no business of the next. */
  abstract readonly ended: number
  /** Waits for a running refresh; null without a session. */
  abstract authorizationHeader(): Promise<string | null>
  /** One refresh for all that wait. Ends the session when the back end refuses it. */
  abstract refreshToken(): Promise<void>
}

/** The one-time code that the next calls carry. Whoever asks the member for it sets it, and clears it again. */
export class OtpService {
  token: string | null = null
  /** What the gateway calls the question that the code answers. */
  session: string | null = null
  #presignupId: string | null = null

  /** Ties the calls of a registration together, before there is a member. */
  get presignupId() {
    this.#presignupId ??= `A${crypto.randomUUID()}`
    return this.#presignupId
  }

  clearPresignupId() {
    this.#presignupId = null
  }
}
