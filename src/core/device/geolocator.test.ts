import { expect, test } from 'vitest'
import { distanceBetween } from './geolocator'

test('from Cologne to Berlin it is 477 km', () => {
  const cologne = { latitude: 50.9375, longitude: 6.9603 }
  const berlin = { latitude: 52.52, longitude: 13.405 }
  expect(distanceBetween(cologne, berlin) / 1000).toBeCloseTo(477, -1)
  expect(distanceBetween(berlin, berlin)).toBe(0)
})
