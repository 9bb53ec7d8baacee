import { firstValueFrom, of, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig, AppConfig, CmsConfiguration } from '../../core/configuration'
import { CmsLanguagesConfigurationDatabaseModel } from '../../core/content/languages'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { Phone } from '../../core/device/phone'
import { PreferencesService } from '../../core/device/storage'
import { ApiException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { LocalizationService } from '../../core/translations/localizationService'
import { locale } from '../../core/translations/texts'
import { heldStations } from './heldStations'
import { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { searchedStations } from './searchedStations'

const cologne = { latitude: 50.9375, longitude: 6.9603 }
const station = (id: number, more = {}) => ({
  id,
  name: `Station ${id}`,
  partnerCode: 'RUVO',
  address: cologne,
  ...more,
})
const models = [Location, CmsLanguagesConfigurationDatabaseModel, DatabaseUpdateDatabaseModel]
const database = new IndexedDatabase(new ModelRegistry(models))
const request = vi.fn<(call: Call) => Promise<{ data: unknown }>>()
const limits: Record<string, number> = { LOCATIONS_FINDER_MAX_RADIUS: 50_000, LOCATIONS_FINDER_MAX_RESULTS: 2 }

beforeEach(async () => {
  services.lazy(AppConfig, () => new AppConfig())
  services.lazy(DatabaseService, () => database)
  services.lazy(ApiClient, () => ({ request }) as never)
  services.lazy(ParametersService, () => ({ get: async (name: string) => limits[name] }) as never)
  services.lazy(ApiConfig, () => new ApiConfig())
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: false }) as never)
  services.lazy(PartnersRepository, () => ({ watchActive: () => of([{ code: 'RUVO' }]) }) as never)
  request.mockReset().mockResolvedValue({ data: null })
  await database.init('key', async () => 'key')
})
afterEach(() => database.reset())

const answer = (...stations: object[]) => request.mockResolvedValueOnce({ data: stations })
const searched = () => new LocationsRepository(searchedStations())
const held = () => new LocationsRepository(heldStations())
const stored = (id: number) => firstValueFrom(database.watchById(Location, id))
/** Answers each call by its path, whatever its order. */
const back = (answers: Record<string, unknown>) =>
  request.mockImplementation(async ({ path }) => {
    if (!(path in answers)) throw new ApiException('UNKNOWN', null)
    return { data: answers[path] }
  })

test('an answer may be cut off: what it lacks stays, for who has no network later', async () => {
  const repository = searched()
  answer(station(1), station(2))
  expect(await repository.fetchAround({ ...cologne, radius: 70_000 })).toMatchObject({ isTruncated: true })
  expect(request.mock.lastCall?.[0]).toMatchObject({ query: { radius: '50000' }, paged: false })
  answer(station(3, { status: 'C' }), station(4, { partnerCode: 'GONE' }))
  const near = { ...cologne, radius: 1234.2 }
  expect((await repository.fetchAround(near)).stations).toEqual([])
  expect(request.mock.lastCall?.[0]).toMatchObject({ query: { radius: '1235' } })
  expect((await repository.knownAround(near)).map(({ locationId }) => locationId)).toEqual([1, 2])
})

test.each([
  ['can’t be had', () => throwError(() => new Error('No network'))],
  ['is empty', () => of([])],
])('who stands at a station finds it though the list of partners %s', async (_, watchActive) => {
  services.lazy(PartnersRepository, () => ({ watchActive }) as never)
  answer(station(1), station(2, { status: 'C' }))
  const found = await searched().fetchAllAround({ ...cologne, radius: 100 })
  expect(found.map(({ locationId }) => locationId)).toEqual([1])
})

test('what a list leaves out of a station stays known, on the phone and in what the search gives', async () => {
  const repository = searched()
  const whole = {
    address: { ...cologne, street: 'Nordring', phone: '+49221' },
    mobilePaymentEnabled: true,
    mobileTerminalId: 'DE1',
    workstationId: '01',
    attributes: [{ code: 'Service_MP_16', value: '1' }],
  }
  request.mockResolvedValueOnce({ data: station(1, whole) })
  await repository.location.refresh(1)
  answer(station(1, { name: 'New', address: { ...cologne, street: 'Südring' } }))
  const { stations } = await repository.fetchAround({ ...cologne, radius: 1000 })
  const expected = { ...whole, name: 'New', address: { street: 'Südring', phone: '+49221' }, detailsLoaded: true }
  expect([...stations, await stored(1)]).toMatchObject([expected, expected])
})

test('a station that a list tells too little of is asked for before it is refused', async () => {
  const repository = searched()
  const willDo = ({ workstationId }: Location) => workstationId === '01'
  back({ '/locations/1': station(1, { workstationId: '01' }), '/locations/2': station(2) })
  const settled = (id: number) => repository.settle(new Location({ locationId: id }), willDo)
  expect([await settled(1), await settled(2)].map(willDo)).toEqual([true, false])
  await expect(settled(3)).rejects.toThrow()
})

test('a station by its code costs one page, however many the back end speaks of', async () => {
  back({ '/locations/view': [station(1, { code: '1001' })], '/locations/1': station(1) })
  await searched().findStation('1001')
  expect(request.mock.calls[0]?.[0]).toMatchObject({ query: { code: '1001', limit: '1' }, paged: false })
})

test('the phone that holds all stations asks for them once, and searches them without a network', async () => {
  const away = { address: { latitude: 52.52, longitude: 13.405 }, status: 'O' }
  back({ '/locations': [station(1, { status: 'O' }), station(2, { status: 'T' }), station(3, away)] })
  const repository = held()
  const ids = (all: readonly Location[]) => all.map(({ locationId }) => locationId)
  expect(ids(await firstValueFrom(repository.watchKnown()))).toEqual([1, 3])
  request.mockRejectedValue(new Error('No network'))
  expect(ids((await repository.fetchAround({ ...cologne, radius: 100 })).stations)).toEqual([1])
  expect(ids((await repository.fetchAround({ ...cologne, radius: 1e6 }, { phrase: 'station 3' })).stations)).toEqual([
    3,
  ])
  const nearest = await firstValueFrom(repository.watchNearest(away.address))
  expect(nearest.map(({ station }) => station.locationId)).toEqual([3, 1])
  expect(request.mock.calls.map(([{ path, query }]) => [path, query])).toEqual([
    ['/locations', { includeAttributes: 'true' }],
  ])
})

test('a station comes with the member’s mark and what is offered there; without either, with what was known', async () => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as never)
  const repository = held()
  const beside = { '/me/favourite-locations': [{ id: 1 }], '/me/my-offers': [{ code: 'WASH' }] }
  back({ '/locations/1': station(1), ...beside })
  await repository.location.refresh(1)
  const expected = { favorite: true, offers: [{ code: 'WASH' }] }
  expect(await stored(1)).toMatchObject(expected)
  expect(request.mock.calls.find(([{ path }]) => path === '/me/my-offers')?.[0]).toMatchObject({
    query: { locationIds: '1' },
  })
  back({ '/locations/1': station(1, { name: 'New' }), '/locations': [station(1), station(2)] })
  await repository.location.refresh(1)
  expect(await stored(1)).toMatchObject({ ...expected, name: 'New' })
  await repository.refreshKnown()
  expect(await stored(1)).toMatchObject(expected)

  back({ '/locations': [station(1), station(2)], '/me/favourite-locations': [{ id: 2 }] })
  await repository.refreshKnown()
  expect([await stored(1), await stored(2)]).toMatchObject([{ favorite: false }, { favorite: true }])
})

test.each([
  [true, 'LOCATION_ALREADY_ON_FAVORITE_LIST', true],
  [false, 'LOCATION_NOT_ON_WISHLIST', false],
  [false, 'LOCATION_ALREADY_ON_FAVORITE_LIST', true],
])('a mark that is wanted %s and refused with %s is %s then', async (wanted, code, marked) => {
  await database.write([Location], (tx) => tx.put(Location, [new Location({ locationId: 1, favorite: !wanted })]))
  request.mockRejectedValueOnce(new ApiException(code, null))
  await held()
    .setFavourite(1, wanted)
    .catch(() => undefined)
  expect((await stored(1))?.favorite).toBe(marked)
})

test('a list that was asked for before a mark does not take it back', async () => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as never)
  await database.write([Location], (tx) => tx.put(Location, [new Location({ locationId: 1 })]))
  const repository = held()
  let marks: readonly object[] = []
  let give = () => {}
  const slow = new Promise<void>((resolve) => (give = resolve))
  request.mockImplementation(async ({ path, method }) => {
    if (method === 'POST') marks = [{ id: 1 }]
    const data = { '/me/favourite-locations': marks, '/locations': [station(1)], '/locations/1': station(1) }[path]
    if (path === '/locations') await slow
    return { data }
  })
  const list = repository.refreshKnown()
  await expect.poll(() => request).toHaveBeenCalledTimes(2)
  await repository.setFavourite(1, true)
  give()
  await list
  expect((await stored(1))?.favorite).toBe(true)
})

test('a station comes in the new language, though it was asked for while that changed', async () => {
  services.lazy(AppConfig, () => new AppConfig({ supportedLocales: ['de', 'en'] }))
  services.lazy(CmsConfiguration, () => new CmsConfiguration())
  services.lazy(Phone, () => ({ invoke: async () => null }) as never)
  const repository = searched()
  request.mockImplementation(async () => ({ data: station(1, { statusName: locale() }) }))
  expect(await repository.location.fresh(1)).toMatchObject({ statusName: 'de' })
  const meanwhile = async () => void (await repository.location.fresh(1))
  services.lazy(PreferencesService, () => ({ get: async () => null, set: meanwhile }) as never)
  await new LocalizationService().changeLocale('en')
  expect(await repository.location.fresh(1)).toMatchObject({ statusName: 'en' })
  await new LocalizationService().changeLocale('de')
})
