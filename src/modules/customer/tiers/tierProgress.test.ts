import { expect, test } from 'vitest'
import { tierProgress } from './tierProgress'

test.each([
  [36, 50, { reached: false, remaining: 14, ratio: 0.72 }],
  [49.6, 50, { reached: false, remaining: 1, ratio: 0.992 }],
  [50, 50, { reached: true, remaining: 0, ratio: 1 }],
  [52, 50, { reached: true, remaining: 0, ratio: 1 }],
  [3, 0, { reached: false, remaining: 0, ratio: 0 }],
  [null, null, { reached: false, remaining: 0, ratio: 0 }],
])('%s of %s litres', (currentValue, maxValue, progress) => {
  expect(tierProgress({ currentValue, maxValue })).toMatchObject(progress)
})
