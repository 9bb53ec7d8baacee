import { afterEach, expect, test } from 'vitest'
import { formatDateTime, parseDate } from './dates'
import { formatMoney, setCurrencies } from './money'
import { parseInteger, parseNumber } from './numbers'
import { formatPoints } from './points'

afterEach(() => setCurrencies([], null))

test.each([
  ['9,50', 9.5],
  ['1.234,5', 1234.5],
  ['12.345.678', 12345678],
  [' 1234 ', 1234],
  ['-0,5', -0.5],
  ['9.50', null],
  ['1.2345', null],
  ['1234.567', null],
  ['1,2,3', null],
  [',', null],
  ['12 €', null],
  ['', null],
  [null, null],
])('a German number: %s is %s', (text, number) => {
  expect(parseNumber(text)).toBe(number)
})

test('a whole number leaves the decimals out', () => {
  expect(parseInteger('12,7')).toBe(12)
})

test('money takes the symbol that the back end, or else everyone, knows', () => {
  expect(formatMoney(1234.5)).toBe('1.234,50 €')
  expect(formatMoney(10, { currency: 'CHF' })).toBe('10,00 CHF')
  expect(formatMoney(10, { currency: 'not a code' })).toBe('10,00 not a code')
  setCurrencies([{ code: 'CHF', symbol: 'Fr.' }], { code: 'CHF', symbol: 'Fr.' })
  expect(formatMoney(10, { currency: 'CHF' })).toBe('10,00 Fr.')
  expect(formatMoney(10, { currency: 'EUR' })).toBe('10,00 €')
  expect(formatMoney(-10, { absolute: true, negate: true, decimals: 0 })).toBe('10 Fr.')
  expect(formatMoney(0, { negate: true, symbol: '' })).toBe('0,00')
})

test('points', () => {
  expect(formatPoints(1284)).toBe('1.284 Punkte')
  expect(formatPoints(5, { plusSign: true, unit: '' })).toBe('+5')
  expect(formatPoints(0, { plusSign: true, unit: 'Meilen' })).toBe('0 Meilen')
  expect(formatPoints(5, { negate: true, multiplier: 2 })).toBe('-10 Punkte')
})

test('a date is read as it is written, and one that does not exist is none', () => {
  expect(formatDateTime(parseDate('14.3.1988 09:30')!)).toBe('14.03.1988 09:30')
  for (const text of ['31.02.2026', '14.03.88', '1988-03-14', '14.03.1988 25:00', '', null])
    expect(parseDate(text)).toBeNull()
})
