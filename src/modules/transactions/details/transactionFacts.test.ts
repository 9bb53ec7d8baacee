import { expect, test } from 'vitest'
import { RefuelingTransaction } from '../../refueling/refuelingTransaction'
import { Transaction, TransactionProduct } from '../transaction'
import { productsOf, rulePointsOf, statusTextOf } from './transactionFacts'

const fuel = new RefuelingTransaction({
  transactionId: 77,
  status: 'FINISHED',
  productCode: 'E10',
  quantity: 3241,
  finalAmount: 4959,
})
const coffee = new TransactionProduct({ code: 'COFFEE', name: 'Kaffee', quantity: 1, value: 4.29, points: 5 })
const booking = (type: string) => new Transaction({ transactionId: 1, type, statusName: 'Gebucht', products: [coffee] })

test.each([
  ['a purchase without the points, which are told for the whole', booking('ER'), fuel, [{ value: 4.29, points: null }]],
  ['a points operation with them', booking('PF'), null, [{ value: 4.29, points: 5 }]],
  ['a reward: none', booking('BR'), null, []],
  ['fuel that is not booked yet', null, fuel, [{ name: 'E10', quantity: 32.41, value: 49.59 }]],
  ['nothing fuelled', null, new RefuelingTransaction({ transactionId: 78 }), []],
])('the products of %s', (_, transaction, refueling, products) => {
  const found = productsOf({ transaction, refueling })
  expect(found).toHaveLength(products.length)
  expect(found).toMatchObject(products)
})

test.each([
  ['POINTS:10, BONUS:5', 15],
  ['A:B:7', 7],
  ['A:x', 0],
  ['A:12.5', 0],
  [null, 0],
])('the rule with "%s" has brought %i points', (pointsTextVal, points) => {
  expect(rulePointsOf({ pointsTextVal })).toBe(points)
})

test('the programme names the state, or else the pump does', () => {
  const state = (status: string) => new RefuelingTransaction({ transactionId: 1, status })
  expect(statusTextOf({ transaction: booking('ER'), refueling: fuel })).toBe('Gebucht')
  expect(statusTextOf({ transaction: null, refueling: fuel })).toBe('Abgeschlossen')
  expect(statusTextOf({ transaction: null, refueling: state('CAPTURE_FAILED') })).toBe('Capture failed')
  expect(statusTextOf({ transaction: null, refueling: state('') })).toBeNull()
})
