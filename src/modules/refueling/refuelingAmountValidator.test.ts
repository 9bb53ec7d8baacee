import { expect, test } from 'vitest'
import { refuelingAmountValidator, typedAmount } from './refuelingAmountValidator'

test('an amount to refuel for lies within its bounds, both included', () => {
  const validator = refuelingAmountValidator()
  const wrong = ['', '10', '140', '9,99', '140,01', 'voll'].filter((amount) => validator.validate(amount) !== null)
  expect(wrong).toEqual(['9,99', '140,01', 'voll'])
  expect(validator.validate('9')).toContain('10\u00a0€')
})

test.each([
  ['12,5', '12,5'],
  ['12.5', '12,5'],
  ['12,34', '12,34'],
  ['12,345', null],
  ['1,2.3', null],
  ['5 0', null],
  ['', ''],
])('%s, typed for an amount, becomes %s', (typed, amount) => expect(typedAmount(typed)).toBe(amount))
