import { expect, test } from 'vitest'
import type { DatabaseQuery } from '../../core/database/query'
import { MembersBackEnd } from '../../core/network/endpoints'
import { services } from '../../core/services'
import { Location } from '../locations/location'
import { RefuelingTransaction } from '../refueling/refuelingTransaction'
import { amountOf, historyOf, itemId, placeTextOf, rowAmountOf, stationOf } from './history'
import { Transaction } from './transaction'

const booked = (transactionId: number, date: string, values = {}) =>
  new Transaction({ transactionId, date: new Date(date), ...values })
const fuelled = (transactionId: number, date: string, values = {}) =>
  new RefuelingTransaction({ transactionId, date: new Date(date), ...values })

test('a booking stands with the fuel that earned it, the newest first', () => {
  const items = historyOf(
    [booked(1, '2026-12-01'), booked(2, '2026-12-20')],
    [fuelled(70, '2026-12-28'), fuelled(71, '2026-12-20', { loyaltyTransactionId: 2 }), fuelled(72, '2026-11-01')],
  )
  expect(items.map(itemId)).toEqual(['0-70', '2-71', '1-0', '0-72'])
})

const bookings = [
  booked(1, '2026-12-01', { type: 'PT', typeName: 'punkte' }),
  booked(2, '2026-12-20', { type: 'ER' }),
  booked(3, '2026-12-10', { type: 'BR', typeName: 'Prämie' }),
]
const fuellings = [fuelled(70, '2026-12-21', { loyaltyTransactionId: 2 }), fuelled(71, '2026-11-02')]
const between = (value: string, upper: string): DatabaseQuery => ({
  filter: { type: 'between', property: 'date', value: new Date(value), upper: new Date(upper) },
})
test.each<[string, Parameters<typeof historyOf>[2], string[]]>([
  ['of some days: the day at the pump counts', { query: between('2026-12-05', '2026-12-21') }, ['3-0']],
  ['the oldest first', { query: { sort: [['date', 'asc']] } }, ['0-71', '1-0', '3-0', '2-70']],
  ['by name, whatever its capitals', { query: { sort: [['typeName', 'asc']] } }, ['2-70', '0-71', '3-0', '1-0']],
  ['a few of them', { query: { limit: 2 } }, ['2-70', '3-0']],
  // Fuel was paid in the app, so the member looks for it.
  ['of one type, and all fuel', { types: ['PT'] }, ['2-70', '1-0', '0-71']],
])('the history %s', (_, wanted, ids) => {
  expect(historyOf(bookings, fuellings, wanted).map(itemId)).toEqual(ids)
})

test.each([
  ['what the pump says, before the discount', {}, { finalAmount: 4959, moneyDiscount: 97 }, 50.56],
  ['without the pump what was booked', { totalValue: 12.5, discountValue: 0.5 }, null, 13],
  ['a reward is paid in points', { type: 'BR', totalValue: 9 }, null, 0],
])('the amount: %s', (_, transaction, refueling, amount) => {
  const item = {
    transaction: booked(1, '2026-12-01', transaction),
    refueling: refueling && fuelled(2, '2026-12-01', refueling),
  }
  expect(amountOf(item)).toBeCloseTo(amount)
})

test.each([
  ['platform', 49.59],
  ['gateway', 50.56],
] as const)('a row names what its details name first, of the %s', (client, amount) => {
  services.lazy(MembersBackEnd, () => new MembersBackEnd(client))
  const refueling = fuelled(2, '2026-12-01', { finalAmount: 4959, moneyDiscount: 97 })
  expect(rowAmountOf({ transaction: null, refueling })).toBeCloseTo(amount)
})

test.each([
  ['its id, as booked', { locationId: 7, location: '1001' }, { id: 7 }],
  ['its code, which is the partner’s', { location: '1001', partner: 'RUVO' }, { code: '1001', partnerCode: 'RUVO' }],
  ['what the pump says', {}, { code: '2002' }],
])('a purchase tells its station by %s', (_, transaction, station) => {
  const item = {
    transaction: booked(1, '2026-12-01', transaction),
    refueling: fuelled(2, '2026-12-01', { location: '2002' }),
  }
  expect(stationOf(item)).toEqual(station)
})

test('fuel without a booking names its station, as the others do', () => {
  const station = new Location({ name: 'Ruvo Köln', address: { street: 'Ringstraße' } })
  expect(placeTextOf({ transaction: null, refueling: fuelled(1, '2026-12-01'), station })).toBe('Ruvo Köln')
})
