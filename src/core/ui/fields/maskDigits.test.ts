import { expect, test } from 'vitest'
import { caretAfter, maskDigits } from './maskDigits'

const card = '0000 0000 0000 0000'

test.each([
  ['45673', card, '4567 3'],
  ['4567', card, '4567'],
  ['4567-3500 0042 7977 99', card, '4567 3500 0042 7977'],
  ['093', '00/00', '09/3'],
  ['09/', '00/00', '09'],
  ['', card, ''],
])('%s in %s is %s', (text, mask, masked) => {
  expect(maskDigits(text, mask)).toBe(masked)
})

test('the caret stays behind the digit that was typed, also where a gap came before it', () => {
  expect(caretAfter(5, '4567 3500')).toBe(6)
  expect(caretAfter(0, '4567')).toBe(0)
})
