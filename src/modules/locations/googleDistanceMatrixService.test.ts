import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { GoogleMapsApiConfig } from '../../core/configuration'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { GoogleDistanceMatrixService } from './googleDistanceMatrixService'

const request = vi.fn(async (): Promise<{ data: unknown }> => ({ data: found }))
const found = { rows: [{ elements: [{ status: 'OK', distance: { value: 12380 }, duration: { value: 1142.6 } }] }] }
const [cologne, porz] = [
  { latitude: 50.9384, longitude: 6.9599 },
  { latitude: 50.8871, longitude: 7.0603 },
]
let maps: GoogleDistanceMatrixService

beforeEach(() => {
  vi.useFakeTimers()
  request.mockClear()
  services.lazy(ApiClient, () => ({ request }) as never)
  services.lazy(GoogleMapsApiConfig, () => new GoogleMapsApiConfig({ apiKey: 'key' }))
  maps = new GoogleDistanceMatrixService()
})
afterEach(() => void vi.useRealTimers())

test('a way is asked for once in five minutes', async () => {
  expect(await maps.drivingEstimate(cologne, porz)).toMatchObject({ distance: 12380, duration: 1142 })
  await maps.drivingEstimate(cologne, porz)
  expect(request).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(301_000)
  await maps.drivingEstimate(cologne, porz)
  expect(request).toHaveBeenCalledTimes(2)
})

test.each([
  ['there is no road', { rows: [{ elements: [{ status: 'ZERO_RESULTS' }] }] }],
  ['the key is wrong', { error_message: 'The provided API key is invalid.', rows: [] }],
  ['the answer is none', null],
])('nobody can tell how far it is when %s', async (_, data) => {
  request.mockResolvedValueOnce({ data })
  expect(await maps.drivingEstimate(cologne, porz)).toBeNull()
})

test('a deployment without a key asks nobody', async () => {
  services.lazy(GoogleMapsApiConfig, () => new GoogleMapsApiConfig())
  expect(await maps.drivingEstimate(cologne, porz)).toBeNull()
  expect(request).not.toHaveBeenCalled()
})
