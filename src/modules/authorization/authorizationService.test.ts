import { beforeEach, expect, test, vi } from 'vitest'
import { AnalyticsService } from '../../core/analytics'
import { AuthorizationConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { KeychainService } from '../../core/device/storage'
import { BadResponseException, NoConnectionException, UnauthorizedException } from '../../core/errors'
import { services } from '../../core/services'
import { OtpService } from '../../core/session'
import { AuthorizationApi, type AuthorizationTokenDto, type AuthorizationUserDto } from './authorizationApi'
import { AuthorizationService } from './authorizationService'

const token: AuthorizationTokenDto = {
  access_token: 'old',
  refresh_token: 'r',
  token_type: 'Bearer',
  social_channel: null,
}
const erika: AuthorizationUserDto = { id: 1, program_code: 'RUVO' }
const unnamed: AuthorizationUserDto = { id: null, program_code: null }
const keychain = new Map<string, string>()
/** The next value that is written arrives only after this. */
let slowWrite: Promise<void> | null = null
const cleared: string[] = []
const refreshToken = vi.fn<AuthorizationApi['refreshToken']>()
const loadUser = vi.fn<AuthorizationApi['loadUser']>()
const logOut = vi.fn<AuthorizationApi['logOut']>()
let session: AuthorizationService

const api = { refreshToken, loadUser, logOut }
services.lazy(AuthorizationApi, () => api as unknown as AuthorizationApi)
services.lazy(OtpService, () => new OtpService())
services.lazy(AuthorizationConfig, () => new AuthorizationConfig())
services.lazy(
  DatabaseService,
  () =>
    ({
      clear: async (change: string) => void cleared.push(change),
      write: async () => void cleared.push('nothing, but takes all for old'),
    }) as unknown as DatabaseService,
)
services.lazy(ModelRegistry, () => new ModelRegistry([]))
services.lazy(KeychainService, () => ({
  get: async (key) => keychain.get(key) ?? null,
  async set(key, value) {
    if (value === null) return void keychain.delete(key)
    const wait = slowWrite
    slowWrite = null
    await wait
    keychain.set(key, value)
  },
  clear: async () => keychain.clear(),
}))

beforeEach(async () => {
  refreshToken.mockReset()
  loadUser.mockReset()
  logOut.mockReset().mockResolvedValue(null)
  keychain.clear()
  cleared.length = 0
  keychain.set('AuthorizationToken', JSON.stringify(token))
  session = new AuthorizationService()
  await session.restoreSession()
})

test('all calls that meet an old token share one refresh, and later ones wait for it', async () => {
  refreshToken.mockResolvedValue({ ...token, access_token: 'new' })
  const waiting = [session.refreshToken(), session.refreshToken(), session.refreshToken()]
  expect(await session.authorizationHeader()).toBe('Bearer new')
  await Promise.all(waiting)
  expect(refreshToken).toHaveBeenCalledTimes(1)
})

test.each([
  ['a refusal (400)', false, new BadResponseException('', { details: { status: 400 } })],
  ['a refusal (401)', false, new BadResponseException('', { details: { status: 401 } })],
  ['a broken server', true, new BadResponseException('', { details: { status: 500 } })],
  ['no network', true, new NoConnectionException('')],
])('%s at the refresh: still logged in is %s', async (_, loggedIn, error) => {
  refreshToken.mockRejectedValue(error)
  await expect(session.refreshToken()).rejects.toSatisfy(
    (thrown) => thrown === error || (!loggedIn && thrown instanceof UnauthorizedException && thrown.cause === error),
  )
  expect(session.isAuthorized).toBe(loggedIn)
  expect(keychain.has('AuthorizationToken')).toBe(loggedIn)
  // What is left of a refused one, such as an access token that still holds.
  expect(logOut).toHaveBeenCalledTimes(loggedIn ? 0 : 1)
})

test('a refresh that ends after the log-out opens no session', async () => {
  let answer = (_: AuthorizationTokenDto) => {}
  refreshToken.mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const refreshing = session.refreshToken()
  await expect.poll(() => refreshToken).toHaveBeenCalled()
  await session.signOut()
  answer({ ...token, access_token: 'new' })
  await refreshing
  expect(session.isAuthorized).toBe(false)
  expect(keychain.has('AuthorizationToken')).toBe(false)
})

test('a log-out ends the session for good, even while the renewed token is being written', async () => {
  refreshToken.mockResolvedValue({ ...token, access_token: 'new' })
  let write = () => {}
  slowWrite = new Promise((resolve) => (write = resolve))
  const refreshing = session.refreshToken()
  await expect.poll(() => slowWrite === null).toBe(true)
  await session.signOut()
  write()
  await refreshing
  expect(session.isAuthorized).toBe(false)
  expect(keychain.has('AuthorizationToken')).toBe(false)
})

test('the second window takes the token that the first one has renewed', async () => {
  const other = new AuthorizationService()
  await other.restoreSession()
  refreshToken.mockResolvedValue({ ...token, access_token: 'new' })
  await session.refreshToken()
  await other.refreshToken()
  expect(refreshToken).toHaveBeenCalledTimes(1)
  expect(await other.authorizationHeader()).toBe('Bearer new')
})

test('a member whom the platform names without a number stays logged in when another window renews his session', async () => {
  loadUser.mockResolvedValue(unnamed)
  await session.open(async () => token)
  const other = new AuthorizationService()
  await other.restoreSession()
  refreshToken.mockResolvedValue({ ...token, access_token: 'new' })
  await other.refreshToken()
  await session.refreshToken()
  expect(await session.authorizationHeader()).toBe('Bearer new')
})

test('a window of the last member never renews his session over the next one’s', async () => {
  keychain.set('AuthorizationUser', JSON.stringify(erika))
  const other = new AuthorizationService()
  await other.restoreSession()
  const replaced = new Promise<void>((resolve) => {
    other.onReplaced = resolve
  })
  loadUser.mockResolvedValue({ ...erika, id: 2 })
  await session.open(async () => ({ ...token, access_token: 'of another' }))
  await replaced
  await expect(other.refreshToken()).rejects.toThrow('another window')
  expect(refreshToken).not.toHaveBeenCalled()
  expect(keychain.get('AuthorizationToken')).toContain('of another')
})

test.each([['before the session has ended'], ['after that']])(
  'a log-out that was killed %s ends at the next start',
  async (when) => {
    await session.beginLogOut('data')
    if (when === 'after that') await session.signOut()
    const next = new AuthorizationService()
    await next.restoreSession()
    expect(next.isAuthorized).toBe(false)
    await expect.poll(() => [...keychain.keys()]).toEqual([])
    expect(cleared).toEqual(['member'])
  },
)

test('after a restart reports belong to the member again', async () => {
  const setUserId = vi.fn()
  services.lazy(AnalyticsService, () => ({ setUserId }) as unknown as AnalyticsService)
  keychain.set('AuthorizationUser', JSON.stringify(erika))
  await new AuthorizationService().restoreSession()
  await expect.poll(() => setUserId).toHaveBeenCalledWith(erika.id)
})

test('whoever looks around as a guest finds nothing of a member whose session had expired', async () => {
  keychain.set('AuthorizationUser', JSON.stringify(erika))
  await session.forgetMember()
  await session.forgetMember()
  expect(cleared).toEqual(['member'])
})

test.each([
  ['nobody was here: a guest keeps his basket', null, erika, ['login']],
  ['the same member', JSON.stringify(erika), erika, ['nothing, but takes all for old']],
  ['another member', JSON.stringify({ ...erika, id: 2 }), erika, ['member']],
  ['someone who can no longer be told', '{', erika, ['member']],
  ['one of two whom the platform names without a number', JSON.stringify(unnamed), unnamed, ['member']],
])('what a log-in clears when %s', async (_, before, now, clears) => {
  if (before !== null) keychain.set('AuthorizationUser', before)
  loadUser.mockResolvedValue(now)
  await session.open(async () => token)
  expect(cleared).toEqual(clears)
  expect(keychain.get('AuthorizationUser')).toBe(JSON.stringify(now))
})

test('unreadable entries count as none and are removed', async () => {
  keychain.set('AuthorizationToken', '{"access_token":1}')
  const next = new AuthorizationService()
  await next.restoreSession()
  expect(next.isAuthorized).toBe(false)
  expect(keychain.size).toBe(0)
})
