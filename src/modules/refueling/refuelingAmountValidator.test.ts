import { expect, test } from 'vitest'
import { refuelingAmountValidator, typedAmount } from './refuelingAmountValidator'

test('an amount to refuel for is offered, or lies within the limits of the moment, both included', () => {
  const amounts = { limits: [10, 140], offeredAmounts: [25, 200] }
  const validator = refuelingAmountValidator(amounts)
  const isRight = (amount: string) => validator.validate(amount) === null
  expect(['', '10', '140', '200', '9,99', '140,01', 'voll'].filter(isRight)).toEqual(['10', '140', '200'])
  amounts.limits = [12.5, 140]
  expect(validator.validate('10')).toMatch(/12,50\s€.* 140\s€/)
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
