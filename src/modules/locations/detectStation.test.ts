import { BehaviorSubject } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Fix, GeolocatorService, type LocationPermission } from '../../core/device/geolocator'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { detectStation } from './detectStation'
import { Location, LocationAddress } from './location'
import { stationCode } from './locationScannerScreen'
import { LocationsRepository } from './locationsRepository'

const at = (metresNorth: number, accuracy = 10): Fix => ({
  latitude: 50.8871 + metresNorth / 111_320,
  longitude: 7.0603,
  accuracy,
  time: Date.now(),
})
/** As a phone sees it whose clock is so many hours ahead. */
const seenLate = (hours: number, second = 0): Fix => ({
  ...at(0),
  time: Date.now() - hours * 3_600_000 + second * 1000,
})
const address = new LocationAddress({ latitude: 50.8871, longitude: 7.0603 })
const porz = new Location({ locationId: 4711, address })
const fetchAllAround = vi.fn(async (_: Fix) => [porz])
const fresh = vi.fn(async () => porz as Location | null)
let permission: LocationPermission
let fixes: BehaviorSubject<Fix | null>
let answers: unknown[]

beforeEach(() => {
  vi.useFakeTimers()
  permission = 'granted'
  fixes = new BehaviorSubject<Fix | null>(null)
  answers = []
  fetchAllAround.mockReset().mockResolvedValue([porz])
  const watching = { watchPermitted: () => fixes }
  const asking = { checkPermission: async () => permission, requestPermission: async () => 'granted' }
  services.lazy(GeolocatorService, () => ({ ...watching, ...asking }) as never)
  services.lazy(ParametersService, () => ({ get: async () => [10, 50, 300, 100] }) as never)
  services.lazy(LocationsRepository, () => ({ fetchAllAround, location: { fresh } }) as never)
})
afterEach(() => void vi.useRealTimers())

const detect = () =>
  detectStation().subscribe({
    next: (found) => answers.push(found),
    error: (error) => answers.push(error),
    complete: () => answers.push('end'),
  })
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

test.each<[string, LocationPermission, readonly Fix[], unknown]>([
  ['stands at it', 'granted', [at(60)], porz],
  ['has just allowed to look', 'prompt', [at(60)], porz],
  ['is too far away', 'granted', [at(120)], 'unknown'],
  ['can only be guessed at', 'granted', [at(0, 60)], 'inexact'],
  ['was there an hour ago', 'granted', [seenLate(1)], 'unknown'],
  ['has a clock that is fast', 'granted', [seenLate(1), seenLate(1, 1)], porz],
  ['was there once, and has a clock that is slow', 'granted', [seenLate(-1)], 'unknown'],
  ['doesn’t let the app know', 'denied', [at(0)], 'denied'],
  ['has switched his position off', 'off', [at(0)], 'off'],
])('the station of a member who %s', async (_, allowed, seen, answer) => {
  permission = allowed
  detect()
  await seconds(0)
  for (const fix of seen) fixes.next(fix)
  await seconds(11)
  expect(answers).toEqual([answer, 'end'])
})

test('of the positions that come during a search only the newest is searched next, and none twice', async () => {
  fetchAllAround.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve([]), 1000)))
  detect()
  await seconds(0)
  for (const metres of [1000, 2000, 3000, 4000]) fixes.next(at(metres))
  await seconds(1.5)
  fixes.next(at(4010))
  await seconds(3)
  expect(fetchAllAround.mock.calls.map(([{ latitude }]) => latitude)).toEqual([at(1000).latitude, at(4000).latitude])
})

test.each([
  [12, porz],
  [60, 'unknown'],
])('a search that takes %i seconds has the time for it, or not', async (takes, answer) => {
  fetchAllAround.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve([porz]), takes * 1000)))
  detect()
  await seconds(0)
  fixes.next(at(0))
  await seconds(11)
  expect(answers).toEqual([])
  await seconds(10)
  expect(answers).toEqual([answer, 'end'])
})

test('without a network the member hears of that, unless a search has come through', async () => {
  fetchAllAround.mockRejectedValue(new Error('No network'))
  detect()
  await seconds(0)
  fixes.next(at(0))
  await seconds(11)
  expect(answers).toMatchObject([{ message: 'No network' }])
})

test.each([
  ['https://pay.example/start?param=4711,3', '4711'],
  ['https://pay.example/start?param=AB-45', '45'],
  ['https://pay.example/start?param=1,2,3', undefined],
  ['https://pay.example/start', undefined],
  ['4711', '4711'],
])('the code %s names the station %s', (text, code) => {
  expect(stationCode(text)).toBe(code)
})
