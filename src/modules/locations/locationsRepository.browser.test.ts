import { firstValueFrom, of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppConfig, CmsConfiguration } from '../../core/configuration'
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
import { Location } from './location'
import { LocationsRepository } from './locationsRepository'

const cologne = { latitude: 50.9375, longitude: 6.9603 }
const station = (id: number, more = {}) => ({
  id,
  name: `Station ${id}`,
  partnerCode: 'RUVO',
  address: cologne,
  ...more,
})
const database = new IndexedDatabase(new ModelRegistry([Location, DatabaseUpdateDatabaseModel]))
const request = vi.fn<(call: Call) => Promise<{ data: unknown }>>()
const limits: Record<string, number> = { LOCATIONS_FINDER_MAX_RADIUS: 50_000, LOCATIONS_FINDER_MAX_RESULTS: 2 }

beforeEach(async () => {
  services.lazy(AppConfig, () => new AppConfig())
  services.lazy(DatabaseService, () => database)
  services.lazy(ApiClient, () => ({ request }) as never)
  services.lazy(ParametersService, () => ({ get: async (name: string) => limits[name] }) as never)
  services.lazy(PartnersRepository, () => ({ watchActive: () => of([{ code: 'RUVO' }]) }) as never)
  request.mockReset().mockResolvedValue({ data: null })
  await database.init('key', async () => 'key')
})
afterEach(() => database.reset())

const answer = (...stations: object[]) => request.mockResolvedValueOnce({ data: stations })

test('an answer may be cut off: what it lacks stays, for who has no network later', async () => {
  const repository = new LocationsRepository()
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
  [true, 'LOCATION_ALREADY_ON_FAVORITE_LIST', true],
  [false, 'LOCATION_NOT_ON_WISHLIST', false],
  [false, 'LOCATION_ALREADY_ON_FAVORITE_LIST', true],
])('a mark that is wanted %s and refused with %s is %s then', async (wanted, code, marked) => {
  await database.write([Location], (tx) => tx.put(Location, [new Location({ locationId: 1, favorite: !wanted })]))
  request.mockRejectedValueOnce(new ApiException(code, null))
  const repository = new LocationsRepository({ hasFavourites: true })
  await repository.setFavourite(1, wanted).catch(() => undefined)
  expect((await firstValueFrom(database.watchById(Location, 1)))?.favorite).toBe(marked)
})

test('a list that was asked for before a mark does not take it back', async () => {
  await database.write([Location], (tx) => tx.put(Location, [new Location({ locationId: 1 })]))
  const repository = new LocationsRepository({ hasFavourites: true })
  let give = (_: { data: unknown }) => {}
  request.mockReturnValueOnce(new Promise((resolve) => (give = resolve)))
  const list = repository.favourites.refresh()
  await vi.waitFor(() => expect(request).toHaveBeenCalled())
  await repository.setFavourite(1, true)
  answer(station(1))
  give({ data: [] })
  await list
  expect((await firstValueFrom(database.watchById(Location, 1)))?.favorite).toBe(true)
})

test('what the member has marked is so in each answer, also when nobody can say it anew', async () => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as never)
  const repository = new LocationsRepository({ hasFavourites: true })
  const marked = async () => {
    const { stations } = await repository.fetchAround({ ...cologne, radius: 1000 })
    return stations.map(({ favorite }) => favorite)
  }
  answer(station(1), station(2))
  answer({ id: 2 })
  expect(await marked()).toEqual([false, true])
  answer(station(1), station(2))
  request.mockRejectedValueOnce(new ApiException('UNKNOWN', null))
  expect(await marked()).toEqual([false, true])
})

test('a station that is marked during a search is so in what it finds', async () => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as never)
  const repository = new LocationsRepository({ hasFavourites: true })
  let give = (_: { data: unknown }) => {}
  answer(station(1))
  request.mockReturnValueOnce(new Promise((resolve) => (give = resolve)))
  const search = repository.fetchAround({ ...cologne, radius: 1000 })
  await vi.waitFor(() => expect(request).toHaveBeenCalledTimes(2))
  await repository.setFavourite(1, true)
  answer({ id: 1 })
  give({ data: [] })
  expect((await search).stations).toMatchObject([{ favorite: true }])
})

test('a station comes in the new language, though it was asked for while that changed', async () => {
  services.lazy(AppConfig, () => new AppConfig({ supportedLocales: ['de', 'en'] }))
  services.lazy(CmsConfiguration, () => new CmsConfiguration())
  services.lazy(Phone, () => ({ invoke: async () => null }) as never)
  const repository = new LocationsRepository()
  request.mockImplementation(async () => ({ data: station(1, { statusName: locale() }) }))
  expect(await repository.location.fresh(1)).toMatchObject({ statusName: 'de' })
  const meanwhile = async () => void (await repository.location.fresh(1))
  services.lazy(PreferencesService, () => ({ get: async () => null, set: meanwhile }) as never)
  await new LocalizationService().changeLocale('en')
  expect(await repository.location.fresh(1)).toMatchObject({ statusName: 'en' })
  await new LocalizationService().changeLocale('de')
})
