import { BehaviorSubject, defer, of, Subject, throwError } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import { services } from '../../core/services'
import { type Found, findStations, watchStations } from './findStations'
import { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import type { ExtLocationsSearchCircle } from './nearbyStations'
import type { FoundStations } from './stationSource'

const station = (locationId: number) => new Location({ locationId })
const circle = (latitude: number, radius = 1000) => ({ latitude, longitude: 7, radius })

const fetchAround = vi.fn<(circle: ExtLocationsSearchCircle) => Promise<FoundStations>>()
let known: readonly Location[]
let areas: Subject<ExtLocationsSearchCircle>
let seen: BehaviorSubject<boolean>
let online: BehaviorSubject<boolean>
let found: Found[]

beforeEach(() => {
  vi.useFakeTimers()
  known = []
  areas = new Subject()
  seen = new BehaviorSubject(true)
  online = new BehaviorSubject(true)
  found = []
  fetchAround
    .mockReset()
    .mockImplementation(async ({ latitude }) => ({ stations: [station(latitude)], isTruncated: false }))
  services.lazy(NetworkConnectivityService, () => ({ watchConnectivity: () => online }) as never)
  const repository = { fetchAround, knownAround: async () => known, maximumSearchRadius: async () => 50_000 }
  services.lazy(LocationsRepository, () => repository as never)
})
afterEach(() => vi.useRealTimers())

const search = () => {
  const subscription = findStations({ areas, again: new Subject(), seen }).subscribe((one) => found.push(one))
  return () => subscription.unsubscribe()
}
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const asked = () => fetchAround.mock.calls.map(([{ latitude }]) => latitude)
const ids = ({ stations }: Found) => stations.map(({ locationId }) => locationId)

test('however the answers come, the stations are those of the last place', async () => {
  fetchAround.mockImplementation(
    ({ latitude }) =>
      // The first one is the slowest.
      new Promise((resolve) =>
        setTimeout(() => resolve({ stations: [station(latitude)], isTruncated: false }), (60 - latitude) * 1000),
      ),
  )
  const end = search()
  for (let latitude = 51; latitude < 54; latitude++) {
    areas.next(circle(latitude))
    await seconds(0.5)
  }
  for (const latitude of [54, 55, 56]) areas.next(circle(latitude))
  await seconds(30)
  expect(found.map(ids)).toEqual([[56]])
  // While the finger moved nobody asked.
  expect(asked()).toEqual([51, 52, 53, 56])
  end()
})

test('the map that comes to the middle of the screen finds what was asked for already; who zooms in asks anew', async () => {
  const end = search()
  for (const radius of [1000, 850, 850, 425]) {
    areas.next(circle(51, radius))
    await seconds(1)
  }
  expect(fetchAround.mock.calls.map(([{ radius }]) => radius)).toEqual([1000, 425])
  end()
})

test('without a network there is what the phone knows, until there is one again; nobody asks behind another page', async () => {
  known = [station(1)]
  online.next(false)
  fetchAround.mockRejectedValue(new Error('No network'))
  const end = search()
  areas.next(circle(51))
  await seconds(1)
  expect(found).toMatchObject([
    { stations: known, isPartial: true },
    { stations: known, failure: new Error('No network') },
  ])
  seen.next(false)
  online.next(true)
  await seconds(60)
  expect(asked()).toHaveLength(1)
  fetchAround.mockResolvedValue({ stations: [station(2)], isTruncated: false })
  seen.next(true)
  await seconds(11)
  expect(ids(found.at(-1)!)).toEqual([2])
  end()
})

test('who sees too much at once is told, and nobody is asked', async () => {
  const end = search()
  areas.next(circle(51, 50_001))
  await seconds(1)
  expect([found, asked()]).toEqual([[{ centre: circle(51, 50_001), stations: [], isTooLarge: true }], []])
  end()
})

test('where the phone holds all stations, they come as soon as they can be had, with each change', async () => {
  const held = new BehaviorSubject([station(1)])
  const watchKnown = vi.fn(() => defer(() => (online.value ? held : throwError(() => new Error('No network')))))
  services.lazy(LocationsRepository, () => ({ watchKnown }) as never)
  online.next(false)
  const again = new Subject()
  const subscription = watchStations({ areas: of(), again, seen }).subscribe((one) => found.push(one))
  const failed = { stations: [], failure: new Error('No network') }
  expect(found).toEqual([failed])
  // The member doesn't want to wait.
  again.next(undefined)
  expect(found).toEqual([failed, failed])
  online.next(true)
  held.next([station(2)])
  expect(found.slice(2).map(ids)).toEqual([[1], [2]])
  subscription.unsubscribe()
})
