import { BehaviorSubject, Subject } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { distanceBetween, GeolocatorService } from './geolocator'
import type { Fix, LocationPermission } from './positions'

let permission: LocationPermission
const request = vi.fn(async () => {
  permission = 'granted'
  return permission
})
const cologne: Fix = { latitude: 50.9375, longitude: 6.9603, accuracy: 10, time: 0 }
let fixes: BehaviorSubject<Fix | null>
const lifecycle = new Subject<'paused' | 'resumed'>()
let geolocator: GeolocatorService

beforeEach(() => {
  permission = 'prompt'
  request.mockClear()
  fixes = new BehaviorSubject<Fix | null>(cologne)
  const positions = { permission: async () => permission, request, fixes, openSettings: async () => true }
  geolocator = new GeolocatorService({ positions, lifecycle })
})

function watch(what: 'watchPosition' | 'watchPermitted', distanceFilter = 0) {
  const seen: (number | undefined)[] = []
  geolocator[what]({ distanceFilter }).subscribe((fix) => seen.push(fix?.latitude))
  return seen
}

test('the member is asked once, whoever wants to know, and all who watch hear his answer', async () => {
  const quiet = watch('watchPermitted')
  await expect.poll(() => quiet).toEqual([undefined])
  expect(request).not.toHaveBeenCalled()
  const seen = [watch('watchPosition'), watch('watchPosition')]
  await expect.poll(() => [...seen, quiet]).toEqual([[50.9375], [50.9375], [undefined, 50.9375]])
  expect(request).toHaveBeenCalledTimes(1)
})

test('what he has refused for good he can allow in the phone’s settings', async () => {
  permission = 'denied'
  const seen = watch('watchPosition')
  await expect.poll(() => seen).toEqual([undefined])
  expect(request).not.toHaveBeenCalled()
  permission = 'granted'
  lifecycle.next('resumed')
  await expect.poll(() => seen).toEqual([undefined, 50.9375])
})

test('who has refused once is asked again only where he looks for what is near him', async () => {
  permission = 'refused'
  const seen = watch('watchPosition')
  await expect.poll(() => seen).toEqual([undefined])
  expect(request).not.toHaveBeenCalled()
  geolocator.watchPosition({ again: true }).subscribe()
  await expect.poll(() => seen).toEqual([undefined, 50.9375])
})

test('a few steps count only for who wants to know each', async () => {
  permission = 'granted'
  const [each, far] = [watch('watchPermitted'), watch('watchPermitted', 100)]
  await expect.poll(() => far).toHaveLength(1)
  for (const latitude of [50.938, 50.9383, 50.9386]) fixes.next({ ...cologne, latitude })
  expect(each).toHaveLength(4)
  expect(far).toEqual([50.9375, 50.9386])
})

test('the phone rests behind another page and another app, and goes on without a break, or a step, that nobody made', async () => {
  permission = 'granted'
  const looks = new BehaviorSubject(false)
  const seen: (number | undefined)[] = []
  const watching = geolocator
    .watchPermitted({ distanceFilter: 100, seen: looks })
    .subscribe((fix) => seen.push(fix?.latitude))
  expect(fixes.observed).toBe(false)
  looks.next(true)
  await expect.poll(() => seen).toEqual([50.9375])
  for (const [rest, goOn] of [
    [() => looks.next(false), () => looks.next(true)],
    [() => lifecycle.next('paused'), () => lifecycle.next('resumed')],
  ] as const) {
    rest()
    expect(fixes.observed).toBe(false)
    // It doesn't know yet where it is.
    fixes.next(null)
    goOn()
    await expect.poll(() => fixes.observed).toBe(true)
    fixes.next({ ...cologne, latitude: 50.9376 })
  }
  expect(seen).toEqual([50.9375])
  watching.unsubscribe()
})

test('from Cologne to Berlin it is 477 km', () => {
  const berlin = { latitude: 52.52, longitude: 13.405 }
  expect(distanceBetween(cologne, berlin) / 1000).toBeCloseTo(477, -1)
  expect(distanceBetween(berlin, berlin)).toBe(0)
})
