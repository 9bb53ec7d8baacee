import { firstValueFrom } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig, AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { KeychainService } from '../../core/device/storage'
import { ApiException, NoConnectionException, UnclearOutcomeException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { ImageRejection } from '../../core/network/downloadLimits'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { BiometricsService } from '../authorization/biometrics'
import { changePassword } from './changes/sentOnce'
import { Customer, CustomerAvatar } from './customer'
import { CustomerBackend } from './customerBackend'
import { CustomerService } from './customerService'
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from './tiers/tiers'

const models = [Customer, CustomerAvatar, VyrCustomerRecognitionSchemaTierDatabaseModel, DatabaseUpdateDatabaseModel]
const database = new IndexedDatabase(new ModelRegistry(models))
const session = { socialChannel: null as string | null }
/** What the back end answers, by path. */
let answers: Record<string, unknown>
const sent: Call[] = []
const download = vi.fn<ApiClient['download']>()
let customers: CustomerService

beforeEach(async () => {
  services.lazy(ApiConfig, () => new ApiConfig())
  services.lazy(AppConfig, () => new AppConfig({ resourceRefreshInterval: 60_000 }))
  services.lazy(DatabaseService, () => database)
  services.lazy(CustomerBackend, () => new CustomerBackend())
  services.lazy(VyrAuthorizationService, () => session as VyrAuthorizationService)
  const api = new ApiClient()
  api.request = async (call) => {
    sent.push(call)
    return { data: answers[call.path], status: 200, headers: new Headers() } as never
  }
  api.download = download
  services.lazy(ApiClient, () => api)
  sent.length = 0
  answers = { '/me': { id: 1, firstName: 'Erika' } }
  customers = new CustomerService()
  services.lazy(CustomerService, () => customers)
  await database.init('key', async () => 'key')
})
afterEach(() => database.reset())

const linked = async () => (await customers.storedCustomer())?.socialsConnected

test('linked accounts stay when an answer is silent about them, and go when the member unlinks them', async () => {
  session.socialChannel = 'A'
  await customers.refreshCustomer()
  expect(await linked()).toEqual(['A'])
  session.socialChannel = null
  expect(await customers.connectSocial('F', 'code')).toBe(true)
  await customers.refreshCustomer()
  expect(await linked()).toEqual(['A', 'F'])
  await customers.disconnectSocial('A')
  expect(await linked()).toEqual(['F'])
  answers['/me'] = { id: 1, socialsConnected: [] }
  await customers.refreshCustomer()
  expect(await linked()).toEqual([])
})

test('a change that was accepted is done, even when nobody can look at it afterwards', async () => {
  await customers.refreshCustomer()
  answers['/me'] = { id: 'unreadable' }
  expect(await customers.change((backend) => backend.acceptTermsAndConditions({ push: true }))).toBe(true)
  expect(await customers.storedCustomer()).toMatchObject({ firstName: 'Erika' })
})

const rename = (backend: CustomerBackend) => backend.changeNames('Ada', null)
const accept = (backend: CustomerBackend) => backend.acceptTermsAndConditions({ push: true })
test.each([
  ['a new name', rename, { firstName: 'Ada', lastName: '' }, true],
  ['a new name', rename, { firstName: 'Erika', lastName: '' }, false],
  ['the terms', accept, { termAndConditionAcceptedDate: '2026-12-31T10:00:00Z' }, true],
  ['the terms', accept, {}, false],
])('after the answer to %s is lost, the record tells whether it was taken', async (_, send, record, done) => {
  await customers.refreshCustomer()
  answers['/me'] = { id: 1, ...record }
  const { request } = services.get(ApiClient)
  services.get(ApiClient).request = (call) =>
    call.method ? Promise.reject(new NoConnectionException('No answer')) : request(call)
  const changing = customers.change(send)
  if (done) expect(await changing).toBe(true)
  else await expect(changing).rejects.toBeInstanceOf(NoConnectionException)
})

test.each([
  ['taken', null, true],
  ['perhaps taken', new NoConnectionException('No answer'), true],
  ['refused', new ApiException('INVALID_OLD_PASSWORD', null, { details: { status: 400 } }), false],
])(
  'a new password that was %s: the old one is kept for no finger unless it still holds',
  async (_, failure, cleared) => {
    const clear = vi.fn()
    services.lazy<unknown>(KeychainService, () => ({ get: async () => '1' }))
    services.lazy(BiometricsService, () => ({ clear }) as unknown as BiometricsService)
    if (failure) services.get(ApiClient).request = () => Promise.reject(failure)
    const changing = changePassword('new', 'old')
    if (failure) await expect(changing).rejects.toBeInstanceOf(cleared ? UnclearOutcomeException : ApiException)
    else expect(await changing).toBe(true)
    await expect.poll(() => clear.mock.calls).toHaveLength(cleared ? 1 : 0)
  },
)

test('the tiers of one scheme leave those of another alone', async () => {
  answers['/me/recognition-schemas/STATUS/tiers'] = [{ id: '1', tier: { code: 'SPORT', priority: '2' } }]
  answers['/me/recognition-schemas/FUEL/tiers'] = [{ id: '2', tier: { code: 'DRIVE', priority: '1' } }]
  const codes = async (scheme: string) =>
    (await firstValueFrom(customers.watchSchemaTiers(scheme))).map(({ code }) => code)
  expect(await codes('STATUS')).toEqual(['SPORT'])
  expect(await codes('FUEL')).toEqual(['DRIVE'])
  expect(await codes('STATUS')).toEqual(['SPORT'])
  expect(sent).toHaveLength(2)
})

test('the picture comes as an image or as text, goes when the back end has none that can show, and stays without a network', async () => {
  const shown = async () => (await firstValueFrom(customers.watchAvatar()))?.avatar
  download.mockResolvedValueOnce(new Blob(['abc'], { type: 'image/jpeg' }))
  expect(await shown()).toBe('YWJj')
  const next = async (answer: () => Promise<Blob>) => {
    download.mockImplementationOnce(answer)
    await customers.uploadAvatar(new Blob())
    return shown()
  }
  for (const none of [new ApiException('INVALID_RESOURCE_VERSION', null), new ImageRejection('tooManyBytes', '3 MB')]) {
    expect(await next(async () => new Blob(['ZGVm'], { type: 'application/json;charset=utf-8' }))).toBe('ZGVm')
    expect(await next(() => Promise.reject(new NoConnectionException('No connection')))).toBe('ZGVm')
    expect(await next(() => Promise.reject(none))).toBeUndefined()
  }
})

test.each([
  ['def', true],
  ['abc', false],
])('after a lost answer the picture that comes, %s, tells whether it was changed', async (picture, done) => {
  const comes = (content: string) => download.mockResolvedValueOnce(new Blob([content], { type: 'image/jpeg' }))
  comes('abc')
  await firstValueFrom(customers.watchAvatar())
  comes(picture)
  services.get(ApiClient).request = () => Promise.reject(new NoConnectionException('No connection'))
  const changed = customers.uploadAvatar(new Blob()).then(
    () => true,
    () => false,
  )
  expect(await changed).toBe(done)
})
