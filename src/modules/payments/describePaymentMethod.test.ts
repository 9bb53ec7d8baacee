import { expect, test } from 'vitest'
import { byUse, isExpired } from './describePaymentMethod'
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

test('the usual card comes first, even expired, then what can be used, newest first', () => {
  const created = (methodId: string, day: number, more: Partial<PaymentMethod> = {}) =>
    card({ methodId, createDate: new Date(2026, 0, day), ...more })
  const expired = { expiresYear: 2020, expiresMonth: 1 }
  const all = [
    created('old', 1),
    created('expired', 9, expired),
    created('new', 5),
    created('usual', 2, { ...expired, isDefault: true }),
  ]
  expect(all.toSorted(byUse).map(({ methodId }) => methodId)).toEqual(['usual', 'new', 'old', 'expired'])
})
