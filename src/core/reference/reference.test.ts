import { firstValueFrom, type Observable, of } from 'rxjs'
import { beforeAll, expect, test, vi } from 'vitest'
import { createSandbox } from '../../../sandbox/sandbox'
import { ApiConfig, AppConfig, CmsConfiguration } from '../configuration'
import { CmsParametersRepository } from '../content/parameters'
import { DatabaseService, type Transaction } from '../database/database'
import { type ModelClass, recordId } from '../database/model'
import { DeviceInfoService } from '../device/deviceInfo'
import { ApiClient } from '../network/apiClient'
import { RequestHeadersService } from '../network/requestHeaders'
import { services } from '../services'
import { OtpService, VyrAuthorizationService } from '../session'
import { AttributesRepository } from './attributes'
import { CharityOrganizationsRepository } from './charityOrganizations'
import { CountriesRepository } from './countries'
import { CurrenciesRepository } from './currencies'
import { DictionariesRepository } from './dictionaries'
import { referenceModule } from './module'
import { ParametersService } from './parametersService'
import { PartnersRepository } from './partners'
import { PasswordPolicyRepository } from './passwordPolicies'
import { regionPickerSheet } from './pickers/views'
import { ProductsRepository } from './products'
import { ProgressTrackersRepository } from './progressTrackers'
import { RecognitionSchemaRepository } from './recognitionSchema'
import { RegistrationFormsRepository } from './registrationForms'
import { SecurityQuestionsRepository } from './securityQuestions'
import { TagsRepository } from './tags'

/** As much of a database as one look needs. */
class Records extends Map<ModelClass, Map<number, unknown>> {
  of(model: ModelClass) {
    if (!this.has(model)) this.set(model, new Map())
    return this.get(model)!
  }
}
const records = new Records()
const put: Transaction['put'] = (model, items) => {
  for (const item of items) records.of(model).set(recordId(model, item), item)
}
const database = {
  write: async (_: unknown, action: (tx: Transaction) => unknown) =>
    action({ put, merge: put, remove: () => {}, all: () => new Map() }),
  loadUpdateRecord: async () => null,
  knownUpdateRecord: () => undefined,
  getById: async () => null,
  watchById: (model: ModelClass, id: number) => of(records.of(model).get(id) ?? null),
  watchQuery: (model: ModelClass, { where = () => true }: { where?: (item: unknown) => boolean } = {}) =>
    of([...records.of(model).values()].filter(where)),
}

beforeAll(async () => {
  const { app, store } = createSandbox()
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => app.request(address, init))
  referenceModule.services?.(services)
  services.lazy(AppConfig, () => new AppConfig())
  services.lazy(
    ApiConfig,
    () => new ApiConfig({ apiPath: 'b2c', defaultProgramCode: 'DE_RUVO_EXTRAS', apiVersion: '5.14.0' }),
  )
  services.lazy(CmsConfiguration, () => new CmsConfiguration({ apiPath: 'ccms-api', apiKey: 'sandbox-cms' }))
  services.lazy(CmsParametersRepository, () => new CmsParametersRepository())
  services.lazy(DatabaseService, () => database as unknown as DatabaseService)
  services.lazy(ApiClient, () => new ApiClient())
  services.lazy(RequestHeadersService, () => new RequestHeadersService())
  services.lazy(OtpService, () => new OtpService())
  services.lazy(DeviceInfoService, () => ({ getDeviceInfo: async () => ({}) }) as DeviceInfoService)
  const session = store.openSession(100234).access_token
  services.lazy(
    VyrAuthorizationService,
    () => ({ isAuthorized: true, authorizationHeader: async () => `Bearer ${session}` }) as VyrAuthorizationService,
  )
  await services.get(ParametersService).preloadReferenceData()
})

const get = services.get.bind(services)

test.each<[string, () => Observable<unknown>, unknown]>([
  [
    'countries, by their names',
    () => get(CountriesRepository).watchByName(),
    [{ name: 'Deutschland' }, { code: 'NL' }, { code: 'AT' }, { code: 'CH' }],
  ],
  ['the country to start with', () => get(CountriesRepository).watchDefaultCountry(), { name: 'Deutschland' }],
  [
    'regions',
    () => get(CountriesRepository).regions.watch(),
    [{ regionId: 10 }, { regionId: 11 }, { countryCode: 'AT' }],
  ],
  ['the currency of money without one', () => get(CurrenciesRepository).watchDefaultCurrency(), { symbol: '€' }],
  [
    'a dictionary',
    () => get(DictionariesRepository).dictionary.watch('POINT_TYPES'),
    { code: 'POINT_TYPES', items: [{ value: 'Punkte' }, { order: 2 }] },
  ],
  [
    "a dictionary of the programme's own",
    () => get(DictionariesRepository).dictionary.watch('PUBLIC_CAR_BRANDS'),
    { items: [{ code: 'AUDI' }, {}] },
  ],
  [
    'products as a dictionary',
    () => get(DictionariesRepository).dictionary.watch('PRODUCTS'),
    { items: [{ code: 'E10', value: 'Super E10' }, {}, {}] },
  ],
  ['no such dictionary', () => get(DictionariesRepository).dictionary.watch('products'), null],
  ['attributes of one kind', () => get(AttributesRepository).attributes.watch('T'), [{ code: 'PUMP' }]],
  [
    'a label and what it is tied to',
    () => get(TagsRepository).tag.watch('Winter'),
    { products: [{ code: 'WASH_PREMIUM' }], domains: [{ code: 'R' }, { code: 'L' }] },
  ],
  ['labels of one kind', () => get(TagsRepository).watchTagsOf('R'), [{ code: 'Kaffee' }, { code: 'Winter' }]],
  [
    'partners',
    () => get(PartnersRepository).watchActive(),
    [{ tags: [{ name: 'Winter' }], address: { city: 'Köln' } }, { code: 'LANDKOST' }],
  ],
  [
    'one product',
    () => get(ProductsRepository).product.watch('E10'),
    { unitPrice: 1.559, imageId: 'products/e10.webp' },
  ],
  [
    'the rules for passwords',
    () => get(PasswordPolicyRepository).policies.watch(),
    expect.arrayContaining([expect.objectContaining({ status: 'A' })]),
  ],
  ['the form of a registration', () => get(RegistrationFormsRepository).watchForm(), { name: expect.any(String) }],
  [
    'security questions',
    () => get(SecurityQuestionsRepository).questions.watch(),
    [{ answered: true }, { answered: true }, { answered: false }],
  ],
  [
    'the tiers',
    () => get(RecognitionSchemaRepository).schema.watch(),
    { code: 'RUVO_STATUS', recognitionTiers: [{ priority: 3 }, {}, {}] },
  ],
  [
    'organisations that take points',
    () => get(CharityOrganizationsRepository).organizations.watch(),
    [{ ownerCustomerId: 190001, organizationAddressData: { city: 'Köln' } }, {}],
  ],
  [
    'progress',
    () => get(ProgressTrackersRepository).trackers.watch(),
    expect.arrayContaining([expect.objectContaining({ code: 'STAMPS_COFFEE', description: expect.any(String) })]),
  ],
])('%s come from the back end as they are told there', async (_, watch, expected) => {
  const value = await firstValueFrom(watch())
  if (expected === null) expect(value).toBeNull()
  else expect(value).toMatchObject(expected as object)
})

test('a pull in the list of regions fetches the regions, not the countries', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch')
  await regionPickerSheet.sheet.model!({}, () => {})!.refresh()
  expect(fetched.mock.calls).toEqual([[expect.stringContaining('/country-regions'), expect.anything()]])
})

test('a setting is what its text means; one that the back end does not have is its default', async () => {
  const parameters = get(ParametersService)
  expect(await parameters.get('REFUELING_AMOUNT_LIMITS')).toEqual([10, 140])
  expect(await parameters.get('CUSTOMER_MIN_AGE')).toBe(18)
  expect(await parameters.get('FEDERATED_LOGIN_APPLE_URL')).toBeNull()
  expect(await parameters.fresh('COUPON_BARCODE_TYPE')).toBe('code128')
})
