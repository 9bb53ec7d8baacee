import { BehaviorSubject, of, type Subject } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import { type Fix, GeolocatorService } from '../../core/device/geolocator'
import { NavigationService } from '../../core/navigation/navigationService'
import { AttributesRepository } from '../../core/reference/attributes'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { circleOf } from './camera'
import { findStations } from './findStations'
import { Location, LocationAddress, LocationAttribute } from './location'
import { LocationsRepository } from './locationsRepository'
import type { ExtLocationsSearchCircle } from './nearbyStations'
import { platformStations } from './platformStations'
import { distanceSection, stationFilter } from './stationFilter'
import { type StationMapEdition, StationMapScreenModel } from './stationMapModel'
import { stationSearch } from './stationSearch'

const settings: Record<string, unknown> = {
  MAPS_DEFAULT_CAMERA_POSITION: [50.9375, 6.9603, 12],
  MAPS_DEFAULT_CAMERA_ZOOM_LEVEL: 14,
  LOCATIONS_FINDER_MAX_RADIUS: 50_000,
  LOCATIONS_MAP_INLINE_FILTERS: ['Service_Shop', 'Service_MP_16'],
  MOBILE_PAYMENT_ENABLED_ATTRIBUTE: 'Service_MP_16',
}
const edition: StationMapEdition = {
  words: 'ext.locations.list',
  view: { page: '', header: '' },
  tabs: ['map', 'list'],
  pins: { open: 'ext/location_pin_open', closed: 'ext/location_pin_closed' },
  pinTap: 'locations_marker_tap',
  row: 'list',
  find: findStations,
  chips: { itemType: 'LocationInlineFilter' },
  filter: stationFilter('stations', 'locations.list.filters', 'Locations'),
  search: stationSearch,
}
const screen = { width: 390, height: 700 }

/** One station where the member looks; every second one has a shop. */
const station = (latitude: number, id = Math.round(latitude * 1000)) =>
  new Location({
    locationId: id,
    name: `Station ${id}`,
    address: new LocationAddress({ latitude, longitude: 7 }),
    attributes: id % 2 ? [] : [new LocationAttribute({ code: 'Service_Shop', value: '1' })],
  })

type Answer = { stations: readonly Location[]; isTruncated: boolean }
const fetchAround = vi.fn<(circle: ExtLocationsSearchCircle) => Promise<Answer>>()
let known: readonly Location[]
let position: Subject<Fix | null>
let online: BehaviorSubject<boolean>
let model: StationMapScreenModel

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('innerWidth', screen.width)
  vi.stubGlobal('innerHeight', screen.height)
  known = []
  position = new BehaviorSubject<Fix | null>(null)
  online = new BehaviorSubject(true)
  fetchAround
    .mockReset()
    .mockImplementation(async ({ latitude }) => ({ stations: [station(latitude)], isTruncated: false }))
  services.lazy(NavigationService, () => ({ prepare: () => {} }) as never)
  services.lazy(GeolocatorService, () => ({ watchPosition: () => position }) as never)
  services.lazy(NetworkConnectivityService, () => ({ watchConnectivity: () => online }) as never)
  services.lazy(ParametersService, () => ({ watch: (name: string) => of(settings[name]) }) as never)
  const attributes = ['Service_Shop', 'Service_MP_16'].map((code) => ({ code, name: code, visible: true }))
  services.lazy(AttributesRepository, () => ({ attributes: { watch: () => of(attributes) } }) as never)
  const repository = { fetchAround, knownAround: async () => known, maximumSearchRadius: async () => 50_000 }
  services.lazy(LocationsRepository, () => repository as never)
  model = new StationMapScreenModel(edition)
  model.reload()
  model.seen.next(true)
})
afterEach(() => {
  model.dispose()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const look = (latitude: number, zoom = 14) => model.look({ latitude, longitude: 7, zoom }, screen, true)
const shown = () => model.pins.map(({ latitude }) => latitude)
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

test('on a phone that can’t show a map the list has all around, as far as the back end looks', async () => {
  await seconds(0)
  model.loseMap()
  await seconds(1)
  expect(fetchAround).toHaveBeenCalledWith(
    expect.objectContaining({ latitude: 50.9375, radius: 50_000 }),
    expect.anything(),
  )
  expect([model.tab, model.list.length]).toEqual(['list', 1])
})

test('a chip leaves what has it, on the map and in the list; payment has none', async () => {
  const stations = [station(51.001), station(51.002), station(51.004)]
  fetchAround.mockResolvedValue({ stations, isTruncated: false })
  look(51)
  await seconds(1)
  expect(model.chips.map(({ code }) => code)).toEqual(['Service_Shop'])
  model.toggle(model.chips[0]!)
  expect(shown()).toEqual([51.002, 51.004])
  position.next({ latitude: 51.004, longitude: 7, accuracy: 5, time: 0 })
  expect(model.list.map(({ station }) => station.locationId)).toEqual([51_004, 51_002])
})

test.each([
  ['as far as the slider goes', { start: 0, end: 50 }, 50_000],
  ['near by', { start: null, end: 5 }, 5000],
  ['anywhere', { start: null, end: null }, undefined],
])('who wants stations %s has them, however little the map shows', async (_, range, radius) => {
  const section = distanceSection('', 'core.common.done', 50_000, range)
  look(51)
  model.narrow({ name: '', sections: [section], count: async () => null })
  await seconds(1)
  const asked = fetchAround.mock.lastCall![0]
  expect(asked.radius).toBe(radius ?? circleOf({ latitude: 51, longitude: 7, zoom: 14 }, screen).radius)
})

test('the map goes to the member once he is found, unless he has moved it', async () => {
  await seconds(0)
  expect(model.camera).toMatchObject({ latitude: 50.9375, zoom: 12 })
  position.next({ latitude: 52, longitude: 13, accuracy: 5, time: 0 })
  expect(model.camera).toMatchObject({ latitude: 52, zoom: 14 })
  look(51)
  position.next({ latitude: 53, longitude: 13, accuracy: 5, time: 0 })
  expect(model.camera).toMatchObject({ latitude: 52 })
})

test('of two pins tapped at once one opens: under two sheets the map would lie out of reach', () => {
  const showSheet = vi.fn()
  let layers = ['map']
  services.lazy(NavigationService, () => ({ showSheet, layers: () => layers }) as never)
  model.tapPin(1)
  model.tapPin(2)
  expect(showSheet).toHaveBeenCalledOnce()
  // The second tap of a double one closes what the first has opened.
  layers = ['map', 'station']
  model.tapPin(1)
  expect(showSheet).toHaveBeenCalledTimes(2)
})

test('until somebody can say that there are no stations, nobody says so', async () => {
  fetchAround.mockImplementation(() => new Promise(() => {}))
  expect(model.isSearching).toBe(true)
  // What the phone knows is none that he wants.
  known = [station(51.001)]
  await seconds(2)
  expect([model.isSearching, model.list.length]).toEqual([false, 1])
  model.toggle(model.chips[0]!)
  expect([model.isSearching, model.list.length]).toEqual([true, 0])
})

test('after a failure the member can look again at once, and reads meanwhile that the app does', async () => {
  fetchAround.mockRejectedValueOnce(new Error('No network'))
  await seconds(1)
  expect(model.found?.failure).toEqual(new Error('No network'))
  model.retry()
  expect(model.isSearching).toBe(true)
  await seconds(0)
  expect([model.found?.failure, model.list.length]).toEqual([undefined, 1])
})

test('who has gone far down the list stays there when a station changes, and begins anew in another place', async () => {
  const all = Array.from({ length: 25 }, (_, at) => station(51 + at / 1000))
  fetchAround.mockResolvedValue({ stations: all, isTruncated: false })
  look(51)
  await seconds(1)
  model.showMore()
  model.onResumedShown()
  await seconds(1)
  expect([fetchAround.mock.calls.length, model.shownCount]).toEqual([2, 20])
  look(52)
  await seconds(1)
  expect(model.shownCount).toBe(10)
})

test('the search begins with what the screen will show, whether the map’s code has come or not', async () => {
  await seconds(2)
  expect(fetchAround).toHaveBeenCalledWith(expect.objectContaining({ latitude: 50.9375 }), expect.anything())
})

test('where the phone holds all stations, the chips leave the list as it is, and the member’s order and filter hold for those that he has marked', () => {
  const all = [1, 2, 3, 4].map(
    (id) => new Location({ ...station(51 + id / 1000), locationId: id, name: `Station ${id}`, favorite: id !== 3 }),
  )
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as never)
  const platform = new StationMapScreenModel({
    ...edition,
    ...platformStations,
    find: () => of({ stations: all }),
  })
  platform.reload()
  expect(platform.chips.map(({ code }) => code)).toEqual(['Service_Shop', 'Service_MP_16'])
  const shown = () => [platform.pins, platform.list, platform.favourites].map(({ length }) => length)
  expect(shown()).toEqual([4, 4, 3])
  platform.toggle(platform.chips[0]!)
  expect(shown()).toEqual([2, 4, 3])

  const query = {
    sort: [['name', 'desc']] as const,
    filter: { type: 'lessThan', property: 'locationId', value: 3 } as const,
  }
  platform.narrow({ name: '', sections: [{ name: '', query, view: () => null, reset: () => null as never }] })
  expect(platform.favourites.map(({ station: { name } }) => name)).toEqual(['Station 2', 'Station 1'])
  platform.dispose()
})
