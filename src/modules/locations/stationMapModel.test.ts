import { BehaviorSubject, of, type Subject, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import { type Fix, GeolocatorService } from '../../core/device/geolocator'
import { NavigationService } from '../../core/navigation/navigationService'
import { AttributesRepository } from '../../core/reference/attributes'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Location, LocationAddress, LocationAttribute } from './location'
import { type ExtLocationsSearchCircle, LocationsRepository } from './locationsRepository'
import { extStationFilter } from './stationFilter'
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
  tabs: ['map', 'list'],
  pins: { open: 'ext/location_pin_open', closed: 'ext/location_pin_closed' },
  pinTap: 'locations_marker_tap',
  row: 'list',
  filter: extStationFilter,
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
  const shop = { code: 'Service_Shop', name: 'Shop', visible: true }
  services.lazy(AttributesRepository, () => ({ attributes: { watch: () => of([shop]) } }) as never)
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

test('however the answers come, the stations are those of the last place', async () => {
  fetchAround.mockImplementation(
    ({ latitude }) =>
      // The first one is the slowest.
      new Promise((resolve) =>
        setTimeout(() => resolve({ stations: [station(latitude)], isTruncated: false }), (60 - latitude) * 1000),
      ),
  )
  for (let latitude = 51; latitude < 54; latitude++) {
    look(latitude)
    await seconds(0.5)
  }
  for (const latitude of [54.1, 54.2, 54.3]) look(latitude)
  await seconds(30)
  expect(shown()).toEqual([54.3])
  // While the finger moved nobody asked.
  expect(fetchAround.mock.calls.map(([{ latitude }]) => latitude)).toEqual([51, 52, 53, 54.3])
})

test('without a network the stations that the phone knows show, until there is one again', async () => {
  known = [station(51)]
  online.next(false)
  fetchAround.mockRejectedValueOnce(new Error('No network'))
  look(51)
  await seconds(1)
  expect([shown(), model.isOutdated]).toEqual([[51], true])
  online.next(true)
  await seconds(0)
  expect([fetchAround.mock.calls.length, model.isOutdated]).toEqual([2, false])
})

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

test('who sees too much at once is told, and nobody is asked', async () => {
  look(51, 6)
  await seconds(1)
  expect([model.found?.isTooLarge, shown(), fetchAround.mock.calls.length]).toEqual([true, [], 0])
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

test('the map goes to the member once he is found, unless he has moved it', async () => {
  await seconds(0)
  expect(model.camera).toMatchObject({ latitude: 50.9375, zoom: 12 })
  position.next({ latitude: 52, longitude: 13, accuracy: 5, time: 0 })
  expect(model.camera).toMatchObject({ latitude: 52, zoom: 14 })
  look(51)
  position.next({ latitude: 53, longitude: 13, accuracy: 5, time: 0 })
  expect(model.camera).toMatchObject({ latitude: 52 })
})

test('marked stations that can’t be had keep nobody from the map, and come by the member’s order', async () => {
  const marked = [station(51), station(52)]
  const favourites = { watch: vi.fn(() => throwError(() => new Error('No network'))), refresh: vi.fn() }
  const repository = { fetchAround, knownAround: async () => [], maximumSearchRadius: async () => 50_000, favourites }
  services.lazy(LocationsRepository, () => repository as never)
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as never)
  const platform = new StationMapScreenModel({ ...edition, tabs: ['map', 'list', 'favorite'] })
  platform.reload()
  expect([platform.error, platform.favouritesError]).toEqual([null, new Error('No network')])

  favourites.watch.mockReturnValue(of(marked) as never)
  const sort = [['name', 'desc']] as const
  platform.narrow({ name: '', sections: [{ name: '', query: { sort }, view: () => null, reset: () => null as never }] })
  platform.reload({ quietly: true })
  expect(platform.favourites?.map(({ station: { name } }) => name)).toEqual(['Station 52000', 'Station 51000'])
  platform.dispose()
})
