import { afterEach, expect, test } from 'vitest'
import { ApiConfig } from '../configuration'
import { services } from '../services'
import { LocalizationService } from '../translations/localizationService'
import { formatAddress } from './address'
import { formatDate, formatDateTime, formatTime, parseDate, startOfDay } from './dates'
import { formatDistance } from './distance'
import { formatDurationText } from './duration'
import { formatMoney, minorUnits } from './money'
import { formatByteSize, formatWhole, parseInteger, parseNumber } from './numbers'
import { formatPoints } from './points'
import { formatPrice, priceParts } from './price'
import { applicablePricePlans } from './pricePlan'
import { units } from './units'

const initially = { ...units }
afterEach(() => {
  Object.assign(units, initially)
  services.lazy(LocalizationService, () => undefined as never)
})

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

test.each(['de', 'de-AT', 'en', 'en-US', 'en-GB', 'en-DE', 'en-CA', 'en-AU'])(
  'in %s a date and a whole number are written as the browser would, and the date is read again',
  (tag) => {
    services.lazy(LocalizationService, () => ({ currentAppLocale: new Intl.Locale(tag) }) as LocalizationService)
    const date = new Date(2027, 2, 1, 18, 5)
    const [day, time] = [
      { day: '2-digit', month: '2-digit', year: 'numeric' },
      { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' },
    ]
    const write = (options: object) => new Intl.DateTimeFormat(tag, options).format(date)
    expect([formatDate(date), formatTime(date)]).toEqual([write(day!), write(time!)])
    expect(parseDate(formatDate(date))).toEqual(startOfDay(date))
    const numbers = [0, 999, 1000, -1234, 1234567]
    expect(numbers.map(formatWhole)).toEqual(numbers.map((number) => number.toLocaleString(tag)))
  },
)

test('a date is read as it is written, and one that does not exist is none', () => {
  expect(formatDateTime(parseDate('14.3.1988 09:30')!)).toBe('14.03.1988 09:30')
  for (const text of ['31.02.2026', '14.03.88', '1988-03-14', '14.03.1988 25:00', '', null])
    expect(parseDate(text)).toBeNull()
})

const spaced = (text: string) => text.replaceAll('\u00a0', ' ')

test('an amount and its currency stay on one line', () => {
  expect(formatMoney(9.5)).toBe('9,50\u00a0€')
  expect(formatPrice([{ points: 5 }, { money: 9.5 }])).toBe('5 Punkte + 9,50\u00a0€')
})

test('money takes the symbol that the back end, or else everyone, knows', () => {
  expect(spaced(formatMoney(1234.5))).toBe('1.234,50 €')
  expect(spaced(formatMoney(10, { currency: 'CHF' }))).toBe('10,00 CHF')
  expect(spaced(formatMoney(10, { currency: 'not a code' }))).toBe('10,00 not a code')
  units.currencies = [{ code: 'CHF', symbol: 'Fr.' }]
  units.defaultCurrency = { symbol: 'Fr.' }
  expect(spaced(formatMoney(10, { currency: 'CHF' }))).toBe('10,00 Fr.')
  expect(spaced(formatMoney(10, { currency: 'EUR' }))).toBe('10,00 €')
  expect(spaced(formatMoney(-10, { absolute: true, negate: true, decimals: 0 }))).toBe('10 Fr.')
  expect(spaced(formatMoney(0, { negate: true }))).toBe('0,00 Fr.')
})

test('points of several kinds', () => {
  units.pointTypes = [{ code: 'M', value: 'Meilen' }]
  expect(formatPoints(1284)).toBe('1.284 Punkte')
  expect(formatPoints(5, { plusSign: true, type: 'M' })).toBe('+5 Meilen')
  expect(formatPoints(0, { plusSign: true, type: '?' })).toBe('0 Punkte')
  expect(formatPoints(5, { negate: true, factor: 2 })).toBe('-10 Punkte')
})

const [fifty, five, noPoints, noMoney] = [{ points: 50 }, { money: 5 }, { points: 0 }, { money: 0 }]
test.each([
  [[fifty, five], {}, '50 Punkte + 5,00 €'],
  [[fifty, five], { quantity: 2 }, '2 x (50 Punkte + 5,00 €)'],
  [[fifty], { quantity: 3 }, '3 x 50 Punkte'],
  [[fifty, five], { factor: 2, negate: true }, '-100 Punkte + -10,00 €'],
  [[noPoints, five], {}, '5,00 €'],
  [[noPoints, five], { showZeroPoints: true }, '0 Punkte + 5,00 €'],
  [[noPoints, fifty], { showZeroPoints: true }, '50 Punkte'],
  [[noMoney, noPoints], {}, '0 Punkte'],
  [[noMoney], {}, '0,00 €'],
  [[], { quantity: 2 }, ''],
])('the price %j, written as %j asks, is %s', (parts, style, text) => {
  expect(spaced(formatPrice(parts, style))).toBe(text)
})

test('a price plan asks for what its variant allows', () => {
  const price = (paymentVariant: string | null) =>
    spaced(formatPrice(priceParts({ paymentVariant, points: 50, money: 5 })))
  expect(['P', 'M', 'S', 'D', 'X', null].map(price)).toEqual([
    '50 Punkte',
    '5,00 €',
    '50 Punkte + 5,00 €',
    '50 Punkte',
    '',
    '',
  ])
})

const divided = { paymentVariant: 'D', points: 100, maxPoints: 500, money: 1, maxMoney: 5 }
test.each([
  ['from its fewest points', divided, {}, '100 Punkte + 5,00 €'],
  ['as the member divides it', divided, { points: 300 }, '300 Punkte + 3,00 €'],
  ['never below its range', divided, { points: 0, quantity: 2 }, '200 Punkte + 10,00 €'],
  ['never above it', divided, { points: 900 }, '500 Punkte + 1,00 €'],
  ['to the cent for several', { paymentVariant: 'M', money: 19.99 }, { quantity: 3 }, '59,97 €'],
])('a price is shown and charged %s', (_, plan, line, text) => {
  expect(spaced(formatPrice(priceParts(plan, line)))).toBe(text)
})

test('a price holds in its time, for the app, and where the member can pay so', () => {
  services.lazy(ApiConfig, () => new ApiConfig())
  const now = new Date(2026, 5, 1)
  const [before, after] = [new Date(2026, 4, 31), new Date(2026, 5, 2)]
  const plans = [
    { paymentVariant: 'P', channel: 'W' },
    { paymentVariant: 'P', endDate: before },
    { paymentVariant: 'P', startDate: after },
    { paymentVariant: 'C' },
    { paymentVariant: null },
    { paymentVariant: 'S', channel: '', startDate: now, endDate: now },
    { paymentVariant: 'D', channel: 'O' },
  ]
  expect(applicablePricePlans(plans, now)).toEqual(plans.slice(5))
})

test('sizes, distances and durations', () => {
  expect([0, 999, 1000, 999_999, 1_500_000].map(formatByteSize)).toEqual(['0 B', '999 B', '1 kB', '1 MB', '1,5 MB'])
  expect([849.9, 1000, 1540].map((metres) => formatDistance(metres))).toEqual(['849 m', '1 km', '1,54 km'])
  units.imperial = true
  expect(formatDistance(1000, 'straight_line')).toBe('0,62 mi (Luftlinie)')
  const minutes = 60_000
  expect([0.5, 1565, 1440].map((count) => formatDurationText(count * minutes))).toEqual([
    '1 Minute',
    '1 Tag 2 Stunden 5 Minuten',
    '1 Tag',
  ])
})

test('an address leaves out what is missing', () => {
  const address = {
    lastName: 'Hoffmann',
    street: ' Lindenallee ',
    apartmentNumber: '3',
    postalCode: '48155',
    city: 'Münster',
  }
  expect(formatAddress(address)).toBe('Lindenallee 3\n48155 Münster')
  expect(formatAddress(address, {})).toBe('Lindenallee 3\nMünster')
  expect(
    formatAddress({ ...address, house: '12' }, { includeName: true, includePostalCode: true, separator: ', ' }),
  ).toBe('Hoffmann, Lindenallee 12/3, 48155 Münster')
  expect(formatAddress({ ...address, street: ' ' })).toBe('48155 Münster')
})

test.each([
  [19.99, 1999],
  [0.29, 29],
  [1.005, 100],
  [12.349, 1234],
  [0.004, 0],
  [0.1 + 0.2, 30],
  [9.95 * 3, 2985],
  [null, 0],
])('a payment of %s is one of %s cents', (money, cents) => {
  expect(minorUnits(money)).toBe(cents)
})
