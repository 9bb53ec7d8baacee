import { expect, test, vi } from 'vitest'
import { ApiConfig, AuthorizationConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { DeviceInfoService } from '../../core/device/deviceInfo'
import { KeychainService } from '../../core/device/storage'
import { NoConnectionException } from '../../core/errors'
import { ApiClient } from '../../core/network/apiClient'
import { RequestHeadersService } from '../../core/network/requestHeaders'
import { services } from '../../core/services'
import { OtpService, VyrAuthorizationService } from '../../core/session'
import { AuthorizationApi } from './authorizationApi'
import { AuthorizationService } from './authorizationService'

const token = { access_token: 'old', refresh_token: 'r', token_type: 'Bearer', social_channel: null }
const refresh = vi.fn<AuthorizationApi['refreshToken']>()

test('a hundred calls that meet an old token cause one refresh, and a fault of the network then logs nobody out', async () => {
  const session = new AuthorizationService()
  services.lazy(ApiConfig, () => new ApiConfig({ baseUrl: 'http://platform' }))
  services.lazy(RequestHeadersService, () => new RequestHeadersService())
  services.lazy(OtpService, () => new OtpService())
  services.lazy(DeviceInfoService, () => ({ getDeviceInfo: async () => ({}) }) as DeviceInfoService)
  services.lazy(VyrAuthorizationService, () => session)
  services.lazy(AuthorizationConfig, () => new AuthorizationConfig())
  services.lazy(AuthorizationApi, () => ({ refreshToken: refresh }) as unknown as AuthorizationApi)
  services.lazy(DatabaseService, () => ({ clear: async () => {} }) as unknown as DatabaseService)
  const keychain = new Map([['AuthorizationToken', JSON.stringify(token)]])
  services.lazy<unknown>(KeychainService, () => ({
    get: async (key: string) => keychain.get(key) ?? null,
    set: async (key: string, value: string) => void keychain.set(key, value),
  }))
  await session.restoreSession()

  // The refusals arrive one after another, also long after the new token did.
  let refusals = 0
  vi.stubGlobal('fetch', async (_: string, { headers }: { headers: Record<string, string> }) => {
    if (headers.Authorization === 'Bearer new') return Response.json({})
    await new Promise((resolve) => setTimeout(resolve, refusals++))
    return Response.json({ error: 'TOKEN_EXPIRED' }, { status: 401 })
  })
  const client = new ApiClient()
  const call = () => client.request({ client: 'platform', path: '/me', member: true })

  refresh.mockRejectedValueOnce(new NoConnectionException('No connection'))
  await expect(call()).rejects.toThrow(NoConnectionException)
  expect(session.isAuthorized).toBe(true)

  refresh.mockReset()
  refresh.mockImplementation(async () => {
    await new Promise((resolve) => setTimeout(resolve, 20))
    return { ...token, access_token: 'new' }
  })
  const answers = await Promise.all(Array.from({ length: 100 }, call))
  expect(answers.every(({ status }) => status === 200)).toBe(true)
  expect(refresh).toHaveBeenCalledTimes(1)
})
