import { beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { KeychainService } from '../../core/device/storage'
import { BadResponseException, NoConnectionException } from '../../core/network/errors'
import { services } from '../../core/services'
import { AuthorizationApi } from './authorizationApi'
import { AuthorizationService } from './authorizationService'

const token = { access_token: 'old', refresh_token: 'r', token_type: 'Bearer' }
const keychain = new Map<string, string>()
const refresh = vi.fn<AuthorizationApi['refresh']>()
let session: AuthorizationService

services.lazy(AuthorizationApi, () => ({ login: async () => token, refresh }))
services.lazy(DatabaseService, () => ({ clear: async () => {} }) as unknown as DatabaseService)
services.lazy(KeychainService, () => ({
  get: async (key) => keychain.get(key) ?? null,
  set: async (key, value) => void (value === null ? keychain.delete(key) : keychain.set(key, value)),
  clear: async () => keychain.clear(),
}))

beforeEach(async () => {
  refresh.mockReset()
  keychain.set('AuthorizationToken', JSON.stringify(token))
  session = new AuthorizationService()
  await session.restoreSession()
})

test('all calls that meet an old token share one refresh, and later ones wait for it', async () => {
  refresh.mockResolvedValue({ ...token, access_token: 'new' })
  const waiting = [session.refreshToken(), session.refreshToken(), session.refreshToken()]
  expect(await session.authorizationHeader()).toBe('Bearer new')
  await Promise.all(waiting)
  expect(refresh).toHaveBeenCalledTimes(1)
})

test.each([
  ['a refusal (400)', false, new BadResponseException('', { details: { status: 400 } })],
  ['a refusal (401)', false, new BadResponseException('', { details: { status: 401 } })],
  ['a broken server', true, new BadResponseException('', { details: { status: 500 } })],
  ['no network', true, new NoConnectionException('')],
])('%s at the refresh: still logged in is %s', async (_, loggedIn, error) => {
  refresh.mockRejectedValue(error)
  await expect(session.refreshToken()).rejects.toBe(error)
  expect(session.isAuthorized).toBe(loggedIn)
  expect(keychain.has('AuthorizationToken')).toBe(loggedIn)
})

test('an unreadable entry counts as none and is removed', async () => {
  keychain.set('AuthorizationToken', '{"access_token":1}')
  const next = new AuthorizationService()
  await next.restoreSession()
  expect(next.isAuthorized).toBe(false)
  expect(keychain.size).toBe(0)
})
