import { expect, test } from 'vitest'
import { ApiConfig } from '../../core/configuration'
import { BadResponseException } from '../../core/errors'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { expiringPoints, sortBalances } from './expiringPoints'
import { isOffered } from './operationPackage'
import { PointsRepository } from './pointsRepository'

const now = new Date(2025, 11, 15, 14, 30)
const due = (expirationDate: Date, points = 10, more = {}) => ({
  expirationDate,
  points,
  pointType: 'P',
  pointTypeName: 'Punkte',
  mainBalance: true,
  ...more,
})

test.each([
  ['the first moment of this month', due(new Date(2025, 11, 1)), ['10 until 31.12.2025']],
  ['the last moment of next month', due(new Date(2026, 0, 31, 23, 59, 59, 999)), ['10 until 31.1.2026']],
  ['the month after', due(new Date(2026, 1, 1)), []],
  ['last month', due(new Date(2025, 10, 30, 23, 59, 59)), []],
  ['another kind', due(now, 10, { pointType: 'B' }), []],
  ['no word on the kind of balance', due(now, 10, { mainBalance: null }), []],
])('points that expire in %s', (_, entry, lines) => {
  const found = expiringPoints({ pointType: 'P', mainBalance: true }, [entry], now)
  expect(found.map(({ points, date }) => `${points} until ${date.toLocaleDateString('de')}`)).toEqual(lines)
})

test('all that expires in a month makes one line; this month stands first', () => {
  const forecast = [due(new Date(2026, 0, 5), 7), due(now, 30), due(new Date(2025, 11, 31), 20)]
  const lines = expiringPoints({ pointType: 'P', mainBalance: true }, forecast, now)
  expect(lines.map(({ points }) => points)).toEqual([50, 7])
})

test('an answer without a number is no balance of 0', async () => {
  services.lazy(ApiClient, () => ({ request: async () => ({ data: {} }) }) as unknown as ApiClient)
  await expect(new PointsRepository().refreshBalance()).rejects.toThrow(BadResponseException)
})

test('the main balance stands first, the others by name', () => {
  const balances = [
    { pointTypeName: 'Zebra', mainBalance: null },
    { pointTypeName: 'Alpha', mainBalance: false },
    { pointTypeName: 'Bonus', mainBalance: true },
  ]
  expect(sortBalances(balances).map(({ pointTypeName }) => pointTypeName)).toEqual(['Bonus', 'Alpha', 'Zebra'])
})

const plan = (paymentVariant: string | null, channel: string | null = null) => ({ paymentVariant, channel })
const offer = (more = {}) => ({ status: 'A', startDate: null, endDate: null, pricePlans: [plan('M', 'O')], ...more })

test.each([
  ['active, at any time', offer(), true],
  ['until this very moment', offer({ endDate: now }), true],
  ['over', offer({ endDate: new Date(+now - 1) }), false],
  ['not begun', offer({ startDate: new Date(+now + 1) }), false],
  ['another status', offer({ status: 'a' }), false],
  ['for the web alone', offer({ pricePlans: [plan('M', 'W')] }), false],
  ['without a plan that is for the app and can be paid', offer({ pricePlans: [plan('X'), plan('M', 'W')] }), false],
  ['without plans', offer({ pricePlans: null }), false],
])('a package that is %s', (_, one, offered) => {
  services.lazy(ApiConfig, () => new ApiConfig())
  expect(isOffered(one, now)).toBe(offered)
})
