import { expect, test } from 'vitest'
import { LocationAssignment } from '../locations/location'
import { pumpsOf } from './pumpsOf'

const now = new Date('2026-12-31T12:00:00Z')
const pump = (value: string, times: { startDate?: Date; endDate?: Date } = {}) =>
  new LocationAssignment({ code: 'pumpNumber', value, ...times })

test.each([
  ['in order, without those that were taken away', [pump('7'), pump('3'), pump('5', { endDate: new Date(0) })], [3, 7]],
  [
    'without what is no number, or comes later',
    [pump('x'), pump('2'), pump('9', { startDate: new Date('2027-01-01') })],
    [2],
  ],
  ['counted, where the station names none', [pump('x')], [1, 2, 3, 4]],
  ['counted, where nothing is known of it', null, [1, 2, 3, 4]],
])('the pumps stand %s', (_, assignments, numbers) => {
  expect(pumpsOf({ assignments }, 4, now)).toEqual(numbers)
})
