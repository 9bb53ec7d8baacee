import { expect, test } from 'vitest'
import { formFactorOf } from './formFactor'

test.each([
  [390, 844, 'Pixel 9', 'phone'],
  [600, 960, 'Pixel 9', 'phone'],
  [960, 600.5, 'Galaxy Tab S9', 'tablet'],
  [884, 1104, 'Galaxy Z FOLD6', 'phone'],
])('%f × %f, %s: %s', (width, height, model, factor) => {
  expect(formFactorOf(width, height, model)).toBe(factor)
})
