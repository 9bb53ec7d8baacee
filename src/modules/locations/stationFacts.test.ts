import { expect, test } from 'vitest'
import { Location, LocationAddress, LocationAttribute, LocationOpeningHours } from './location'
import { offered, openingHours, phoneOf, takesMobilePayment } from './stationFacts'

const open = (days: string, startHour: number, endHour: number, startMinute: number | null = null) =>
  days.split(' ').map((dayCode) => new LocationOpeningHours({ dayCode, startHour, endHour, startMinute, endMinute: 0 }))
const workdays = 'MON TUE WED THU FRI'
const saturday = new Date(2026, 11, 26)

test.each([
  ['names none', null, ['Mo - So: 00:00 - 23:59 today always']],
  ['never closes from Monday to Saturday', open(`${workdays} SAT`, 0, 24), ['Mo - Sa: 00:00 - 24:00 today', 'So:']],
  [
    'is closed on Sundays',
    [...open(workdays, 6, 22), ...open('SAT', 8, 20)],
    ['Mo - Fr: 06:00 - 22:00', 'Sa: 08:00 - 20:00 today', 'So:'],
  ],
  [
    'closes at noon',
    [...open('MON TUE', 14, 22), ...open('TUE MON', 6, 12, 30), ...open('WED THU FRI SAT SUN', 6, 22)],
    ['Mo - Di: 06:30 - 12:00, 14:00 - 22:00', 'Mi - So: 06:00 - 22:00 today'],
  ],
])('the hours of a station that %s', (_, entries, rows) => {
  const told = openingHours(entries, saturday).map(({ days, hours, isToday, isAlways }) =>
    `${days}: ${hours.join(', ')}${isToday ? ' today' : ''}${isAlways ? ' always' : ''}`.trim(),
  )
  expect(told).toEqual(rows)
})

const ready = {
  status: 'O',
  attributes: [new LocationAttribute({ code: 'Service_MP_16', value: 'true' })],
  mobilePaymentEnabled: true,
  mobileTerminalId: 'DE1001',
  providerId: 'RUVOPAY',
  workstationId: '01',
}
test.each([
  ['ready', {}, true],
  ['closed', { status: 'T' }, false],
  ['without a workstation', { workstationId: '' }, false],
  ['without the service', { attributes: [new LocationAttribute({ code: 'Service_MP_16', value: 'TRUE' })] }, false],
])('one can pay with the app only at a station that is ready: %s', (_, change, payable) => {
  expect(takesMobilePayment(new Location({ ...ready, ...change }), 'Service_MP_16')).toBe(payable)
})

test('an empty mobile number doesn’t hide the one on the desk', () => {
  expect(phoneOf(new Location({ address: new LocationAddress({ mobile: '', phone: '+49221' }) }))).toBe('+49221')
})

test('a station shows what it has, by the codes', () => {
  const attributes = ['Fuel_Super', 'Fuel_Diesel'].map((code) => new LocationAttribute({ code, value: '1' }))
  const all = ['Fuel_Super', 'Fuel_Gas', 'Fuel_Diesel'].map((code) => ({ code, name: code }))
  expect(offered(new Location({ attributes }), all).map(({ code }) => code)).toEqual(['Fuel_Diesel', 'Fuel_Super'])
})
