import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DateRange, type DateRangeFilterType } from './dateRange'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 30, 15, 20) }))
afterEach(() => void vi.useRealTimers())

test.each<[DateRangeFilterType, Date, Date]>([
  ['today', new Date(2026, 2, 30), new Date(2026, 2, 30, 23, 59, 59)],
  // In between, the clocks have gone forward.
  ['yesterday', new Date(2026, 2, 29), new Date(2026, 2, 29, 23, 59, 59)],
  ['last30Days', new Date(2026, 1, 28), new Date(2026, 2, 30, 23, 59, 59)],
  ['custom', new Date(2026, 2, 30), new Date(2026, 2, 30, 23, 59, 59)],
])('%s holds whole days', (type, from, to) => {
  expect(new DateRange({ type }).dates).toEqual({ from, to })
})

test('a first day after the last one takes it along, and the other way round', () => {
  const range = new DateRange({ type: 'custom' })
  range.from.value = new Date(2026, 3, 2)
  expect(range.dates).toEqual({ from: new Date(2026, 3, 2), to: new Date(2026, 3, 2, 23, 59, 59) })
  range.to.value = new Date(2026, 0, 7)
  expect(range.dates).toEqual({ from: new Date(2026, 0, 7), to: new Date(2026, 0, 7, 23, 59, 59) })
  range.type.value = 'none'
  expect(range.dates).toBeNull()
})
