import { expect, test } from 'vitest'
import { refuelingAmountValidator } from './refuelingAmountValidator'

test('an amount to refuel for lies within its bounds, both included', () => {
  const validator = refuelingAmountValidator()
  const wrong = ['', '10', '140', '9,99', '140,01', 'voll'].filter((amount) => validator.validate(amount) !== null)
  expect(wrong).toEqual(['9,99', '140,01', 'voll'])
  expect(validator.validate('9')).toContain('10 €')
})
