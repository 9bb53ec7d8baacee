import { expect, test } from 'vitest'
import { byUse, isExpired, listed } from './describePaymentMethod'
import { PaymentMethod } from './paymentMethod'

const card = (values: Partial<PaymentMethod>) => new PaymentMethod({ methodId: 'x', type: 'CARD', ...values })

test.each([
  ['in the month that it names', 2026, 9, false],
  ['a month later', 2026, 8, true],
  ['with a year of two digits', 27, 1, false],
  ['without a month', 2020, null, false],
])('a card %s', (_, expiresYear, expiresMonth, expired) => {
  expect(isExpired(card({ expiresYear, expiresMonth }), new Date(2026, 8, 30))).toBe(expired)
})

test('the brand puts the usual card first, even expired, then what can be used; the platform the newest', () => {
  const created = (methodId: string, day: number, more: Partial<PaymentMethod> = {}) =>
    card({ methodId, createDate: new Date(2026, 0, day), ...more })
  const expired = { expiresYear: 2020, expiresMonth: 1 }
  const all = [
    created('old', 1),
    created('expired', 9, expired),
    created('new', 5),
    created('usual', 2, { ...expired, isDefault: true }),
  ]
  const ids = (methods: readonly PaymentMethod[]) => methods.map(({ methodId }) => methodId)
  expect(ids(all.toSorted(byUse))).toEqual(['usual', 'new', 'old', 'expired'])
  expect(ids(listed(all))).toEqual(['expired', 'new', 'usual', 'old'])
})
