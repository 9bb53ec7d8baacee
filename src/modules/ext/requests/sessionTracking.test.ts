import { of, Subject } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppLifecycle } from '../../../core/device/lifecycle'
import { KeychainService, PreferencesService } from '../../../core/device/storage'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { ExtSessionTrackingService } from './sessionTracking'

const minute = 60_000
const stored = new Map<string, unknown>()
const lifecycle = new Subject<'paused' | 'resumed'>()
const session = new Subject<boolean>()
let isAuthorized = false

services.lazy(ParametersService, () => ({ watch: () => of(15) }) as unknown as ParametersService)
services.lazy(AppLifecycle, () => ({ changes: lifecycle }))
services.lazy(
  VyrAuthorizationService,
  () =>
    ({
      changes: session,
      get isAuthorized() {
        return isAuthorized
      },
    }) as unknown as VyrAuthorizationService,
)
services.lazy(KeychainService, () => ({ get: async () => '{"id":100234}' }) as unknown as KeychainService)
services.lazy(
  PreferencesService,
  () =>
    ({
      get: async (key: string) => stored.get(key) ?? null,
      set: async (key: string, value: unknown) => void stored.set(key, value),
    }) as unknown as PreferencesService,
)

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  stored.clear()
  isAuthorized = false
})
afterEach(() => vi.useRealTimers())

test('a visit keeps its id while there are calls, and the next one gets another', async () => {
  const tracking = new ExtSessionTrackingService()
  const first = await tracking.getTrackingId()
  expect(first).toMatch(/^0-1800000000000-0-[a-zA-Z0-9]{18}$/)
  await vi.advanceTimersByTimeAsync(14 * minute)
  expect(await tracking.getTrackingId()).toBe(first)
  await vi.advanceTimersByTimeAsync(14 * minute)
  expect(await tracking.getTrackingId()).toBe(first)
  await vi.advanceTimersByTimeAsync(15 * minute)
  expect(await tracking.getTrackingId()).not.toBe(first)
})

test.each([
  [10, true],
  [20, false],
])('%i minutes after the last call, a restart or a return keeps the id: %s', async (minutes, keeps) => {
  const tracking = new ExtSessionTrackingService()
  const first = await tracking.getTrackingId()
  lifecycle.next('paused')
  await vi.advanceTimersByTimeAsync(minutes * minute)
  expect((await new ExtSessionTrackingService().getTrackingId()) === first).toBe(keeps)
  stored.set('sessionTrackingId', first)
  lifecycle.next('resumed')
  await vi.advanceTimersByTimeAsync(0)
})

test('the id names the member, and the station where he pays', async () => {
  const tracking = new ExtSessionTrackingService()
  await tracking.getTrackingId()
  isAuthorized = true
  await tracking.resetTrackingId()
  const before = await tracking.getTrackingId()
  expect(before).toMatch(/^100234-\d{13}-0-/)
  await tracking.updateLocation('A-17')
  const at = await tracking.getTrackingId()
  expect(at).toMatch(/^100234-\d{13}-A_17-[a-zA-Z0-9]+$/)
  expect(at).toHaveLength(36)
  await tracking.updateLocation('A-17')
  expect(await tracking.getTrackingId()).toBe(at)
})
