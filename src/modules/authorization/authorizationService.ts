import { BehaviorSubject, distinctUntilChanged } from 'rxjs'
import { AnalyticsService } from '../../core/analytics'
import { AuthorizationConfig } from '../../core/configuration'
import { logger } from '../../core/device/logger'
import { KeychainService, type Secret } from '../../core/device/storage'
import { BadResponseException, UnauthorizedException } from '../../core/errors'
import { forgetData, markMemberStale } from '../../core/network/resource'
import { oneWindow } from '../../core/oneWindow'
import { services } from '../../core/services'
import { OtpService, VyrAuthorizationService } from '../../core/session'
import {
  AuthorizationApi,
  type AuthorizationTokenDto,
  type AuthorizationUserDto,
  authorizationOf,
  readToken,
} from './authorizationApi'
import { forgetBiometrics } from './forgetBiometrics'

/** What a log-out removes: the member's data, or his saved log-in too. */
type Left = 'data' | 'biometrics'

const refusals = new Set<number | undefined>([400, 401, 403])
const log = logger('VyrAuthorizationService')
/** A refresh may take 45 s. A second one with the same token would end the session. */
const patience = 60_000

/** The member's session: a token in the keychain, refreshed when a back end says that it has expired. */
export class AuthorizationService extends VyrAuthorizationService {
  /** The back end has ended the session, which nobody asked for. */
  onExpired: () => void = () => {}
  /** Somebody has logged in or out in another window: this one shows what is no longer his. */
  onReplaced: () => void = () => {}

  readonly #authorized = new BehaviorSubject(false)
  readonly changes = this.#authorized.pipe(distinctUntilChanged())
  ended = 0
  memberId: number | null = null
  #token: AuthorizationTokenDto | null = null
  #refreshing: Promise<void> | undefined
  /** The access token that the keychain has, as far as this window knows. */
  #stored: string | undefined
  #user: Promise<AuthorizationUserDto | null> = Promise.resolve(null)
  #leaving: Promise<void> | undefined
  readonly #windows = new BroadcastChannel('vyr_session')

  constructor() {
    super()
    this.#windows.onmessage = () => this.onReplaced()
  }

  get isAuthorized() {
    return this.#authorized.value
  }

  get socialChannel() {
    return this.#token?.social_channel ?? null
  }

  /** Takes up the session of the last run. One that the member had begun to leave ends now. */
  async restoreSession() {
    const [token, leaving] = await Promise.all([
      read('AuthorizationToken', readToken),
      services.get(KeychainService).get('LogOutBegun'),
    ])
    this.#stored = token?.access_token
    this.#take(token)
    this.#user = read('AuthorizationUser', readUser)
    this.#user.catch(() => undefined)
    if (leaving) {
      await this.signOut()
      this.#leaving = this.leave(leaving as Left).catch((error) => log.severe('The log-out isn’t done yet', error))
      return
    }
    // The start doesn't wait for it.
    if (this.isAuthorized)
      this.#user.then(
        (user) => this.#know(user),
        () => undefined,
      )
  }

  /** Killed from now on, the app ends the log-out at its next start. */
  beginLogOut(left: Left) {
    return services.get(KeychainService).set('LogOutBegun', left)
  }

  /** The last step of a log-out: removes what is left of the member. */
  async leave(left: Left) {
    await this.resetCustomerData()
    // The next start tries again.
    if (left === 'biometrics' && !(await forgetBiometrics())) return
    await services.get(KeychainService).set('LogOutBegun', null)
  }

  /**
   * Opens a session with what `getToken` brings; nothing of another member stays. `askAhead` begins what the app wants to
   * know next, while the back end says whose token it is.
   */
  async open(getToken: () => Promise<AuthorizationTokenDto>, askAhead?: (authorization: string) => void) {
    await this.#leaving
    const api = services.get(AuthorizationApi)
    const wasMember = (await services.get(KeychainService).get('AuthorizationUser')) !== null
    const previous = await read('AuthorizationUser', readUser)
    const token = await getToken()
    const codes = services.get(OtpService)
    const { token: code } = codes
    // The code has served.
    codes.token = null
    askAhead?.(authorizationOf(token))
    let user: AuthorizationUserDto
    try {
      user = await api.loadUser(token)
    } catch (error) {
      codes.token = code
      throw error
    }
    // Before the session is stored: killed in between, the app starts as a guest's, never with another's data.
    if (!wasMember) await forgetData('login')
    else if (previous && isSame(previous, user)) await markMemberStale()
    else await forgetData('member')
    await services.get(KeychainService).set('AuthorizationUser', JSON.stringify(user))
    this.#user = Promise.resolve(user)
    this.#know(user)
    await this.#write(token)
    this.#take(token)
    this.#windows.postMessage('log-in')
  }

  /** `revoke`: the back end may still know the session. */
  async signOut({ revoke = true } = {}) {
    const token = this.#token
    // At once, so that a refresh on its way doesn't open the session again.
    this.#token = null
    this.ended++
    if (token && revoke)
      services
        .get(AuthorizationApi)
        .logOut(token)
        .catch((error) => log.warning(`The back end didn't hear of the log-out: ${error}`))
    try {
      await this.#write(null)
    } catch (error) {
      this.#token = token
      throw error
    }
    this.#know(null)
    this.#take(null)
    if (token) this.#windows.postMessage('log-out')
  }

  /** Before a guest looks around: the last session may have ended without a log-out. */
  async forgetMember() {
    const keychain = services.get(KeychainService)
    if ((await keychain.get('AuthorizationUser')) === null) return
    await this.resetCustomerData()
    await keychain.set('AuthorizationUser', null)
  }

  /** Everything that the app has stored of the member. */
  resetCustomerData() {
    return forgetData('member')
  }

  async authorizationHeader() {
    await this.#refreshing?.catch(() => undefined)
    return this.#token && authorizationOf(this.#token)
  }

  refreshToken() {
    // A refresh token serves once, and all windows of a browser have the same.
    this.#refreshing ??= oneWindow('vyr_session', patience, () => this.#refresh()).finally(() => {
      this.#refreshing = undefined
    })
    return this.#refreshing
  }

  /** Whether another window has renewed the session already. */
  async #takeNewer() {
    const stored = await read('AuthorizationToken', readToken).catch(() => undefined)
    if (stored === undefined || stored?.access_token === this.#stored) return false
    const [before, now] = await Promise.all([this.#user, read('AuthorizationUser', readUser)])
    if (!stored || before?.id !== now?.id) {
      this.onReplaced()
      throw new UnauthorizedException('The session has ended in another window')
    }
    this.#stored = stored.access_token
    this.#take(stored)
    return true
  }

  async #refresh() {
    const token = this.#token
    if (!token) throw new UnauthorizedException('No session')
    if (await this.#takeNewer()) return
    try {
      const next = (await refreshedNatively(token)) ?? (await services.get(AuthorizationApi).refreshToken(token))
      // The member may have logged out meanwhile, or does so while the new token is written.
      if (this.#token !== token) return
      // The old one has served: on a full disk the new one holds until the app ends.
      await this.#write(next).catch((error) => log.severe("The session can't be stored", error))
      if (this.#token === token) this.#take(next)
      else if (!this.#token) await this.#write(null)
    } catch (error) {
      // Only a refusal ends the session: without a network, or with a broken server, the member stays logged in.
      if (this.#token === token && error instanceof BadResponseException && refusals.has(error.status)) {
        // What is left of it, such as an access token that still holds, ends there too.
        await this.signOut()
        this.onExpired()
        throw new UnauthorizedException('The session has ended', { cause: error, details: error.details })
      }
      throw error
    }
  }

  async #write(token: AuthorizationTokenDto | null) {
    await services.get(KeychainService).set('AuthorizationToken', token && JSON.stringify(token))
    this.#stored = token?.access_token
  }

  #know(user: AuthorizationUserDto | null) {
    this.memberId = user?.id ?? null
    services.find(AnalyticsService)?.setUserId(this.memberId)
  }

  #take(token: AuthorizationTokenDto | null) {
    this.#token = token
    this.#authorized.next(token !== null)
  }
}

function readUser(json: unknown): AuthorizationUserDto {
  const { id, program_code } = json as Record<string, unknown>
  if (typeof id !== 'number' && id !== null) throw new TypeError('No user')
  return { id, program_code: typeof program_code === 'string' ? program_code : null }
}

/** Of two without a number nobody can tell. */
const isSame = (one: AuthorizationUserDto, other: AuthorizationUserDto) =>
  one.id !== null && one.id === other.id && one.program_code === other.program_code

/** An entry that can't be read counts as none and is removed: it would lock the member out for ever. */
async function read<T>(entry: Secret, parse: (json: unknown) => T) {
  const keychain = services.get(KeychainService)
  const stored = await keychain.get(entry)
  if (!stored) return null
  try {
    return parse(JSON.parse(stored))
  } catch {
    log.severe(`${entry} is unreadable`)
    await keychain.set(entry, null)
    return null
  }
}

/** Only the stores' shells have a plugin for it. */
const refreshedNatively = async (token: AuthorizationTokenDto) =>
  services.get(AuthorizationConfig).useNativeTokenRefresh
    ? (await import('./nativeRefresh')).refreshTokenNative(token)
    : undefined
