import { BehaviorSubject, distinctUntilChanged } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { logger } from '../../core/device/logger'
import { KeychainService } from '../../core/device/storage'
import { BadResponseException, UnauthorizedException } from '../../core/network/errors'
import { cancelAllResources } from '../../core/network/resource'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { AuthorizationApi, type AuthorizationToken, readToken } from './authorizationApi'

const entry = 'AuthorizationToken'
const refusals = new Set<number | undefined>([400, 401, 403])
const log = logger('VyrAuthorizationService')

/** The member's session: a token in the keychain, refreshed when a back end says that it has expired. */
export class AuthorizationService extends VyrAuthorizationService {
  readonly #authorized = new BehaviorSubject(false)
  readonly changes = this.#authorized.pipe(distinctUntilChanged())
  #token: AuthorizationToken | null = null
  #refreshing: Promise<void> | undefined

  get isAuthorized() {
    return this.#authorized.value
  }

  /** Takes up the session of the last run. */
  async restoreSession() {
    const stored = await services.get(KeychainService).get(entry)
    if (!stored) return
    try {
      this.#take(readToken(JSON.parse(stored)))
    } catch (error) {
      log.severe('Stored session is unreadable', error)
      await services.get(KeychainService).set(entry, null)
    }
  }

  async login(username: string, password: string) {
    const token = await services.get(AuthorizationApi).login(username, password)
    // Whoever was here before: nothing of him is left for the next member.
    await cancelAllResources()
    await services.get(DatabaseService).clear('member')
    await this.#store(token)
  }

  async signOut() {
    await services.get(KeychainService).set(entry, null)
    this.#take(null)
    await cancelAllResources()
    await services.get(DatabaseService).clear('member')
  }

  async authorizationHeader() {
    await this.#refreshing?.catch(() => undefined)
    return this.#token && `${this.#token.token_type} ${this.#token.access_token}`
  }

  refreshToken() {
    this.#refreshing ??= this.#refresh().finally(() => {
      this.#refreshing = undefined
    })
    return this.#refreshing
  }

  async #refresh() {
    if (!this.#token) throw new UnauthorizedException('No session')
    try {
      await this.#store(await services.get(AuthorizationApi).refresh(this.#token))
    } catch (error) {
      // Only a refusal ends the session: without a network, or with a broken server, the member stays logged in.
      if (error instanceof BadResponseException && refusals.has(error.status)) await this.signOut()
      throw error
    }
  }

  async #store(token: AuthorizationToken) {
    await services.get(KeychainService).set(entry, JSON.stringify(token))
    this.#take(token)
  }

  #take(token: AuthorizationToken | null) {
    this.#token = token
    this.#authorized.next(token !== null)
  }
}
