import { formatLocale } from '../../core/format/locale'
import type { Location, LocationOpeningHours } from './location'

export const isOpen = ({ status }: Pick<Location, 'status'>) => status === 'O'

/** Whether the station has a fuel or a service. */
export const offers = ({ attributes }: Pick<Location, 'attributes'>, wanted: string) =>
  attributes?.some(({ code, value }) => code === wanted && (value === '1' || value === 'true')) ?? false

/** Whether members can pay at its pumps with the app, now. `attribute` is the code of the service. */
export const takesMobilePayment = (station: Location, attribute: string) =>
  isOpen(station) &&
  offers(station, attribute) &&
  station.mobilePaymentEnabled === true &&
  !!station.mobileTerminalId &&
  !!station.providerId &&
  !!station.workstationId

/** The number to call: some stations have an empty one beside it. */
export const phoneOf = ({ address }: Pick<Location, 'address'>) => address?.mobile || address?.phone || null

export function placeOf({ address }: Pick<Location, 'address'>) {
  const { latitude = null, longitude = null } = address ?? {}
  return latitude === null || longitude === null ? null : { latitude, longitude }
}

/** A fuel or a service, as the programme names it. */
export interface Offered {
  code: string
  name: string | null
}

/** Of all these, what the station has, by their codes. */
export const offered = (station: Pick<Location, 'attributes'>, all: readonly Offered[]) =>
  all.filter(({ code }) => offers(station, code)).toSorted((a, b) => (a.code < b.code ? -1 : a.code > b.code ? 1 : 0))

const week = ['MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT', 'SUN']

export interface DayHours {
  /** "Mo - Fr" */
  days: string
  /** Nothing: closed. */
  hours: readonly string[]
  isToday: boolean
  /** Day and night, all week. */
  isAlways: boolean
}

/** A row for each run of days with the same hours. A station that names none is always open. */
export function openingHours(entries: readonly LocationOpeningHours[] | null, today = new Date()): readonly DayHours[] {
  const always = [{ startHour: 0, startMinute: 0, endHour: 23, endMinute: 59 }]
  const short = new Intl.DateTimeFormat(formatLocale(), { weekday: 'short' })
  // The first of January 2024 was a Monday.
  const dayName = (day: number) => short.format(new Date(2024, 0, 1 + day))
  const rows: { first: number; last: number; hours: readonly string[] }[] = []
  for (const [day, code] of week.entries()) {
    const hours = (entries?.length ? entries.filter(({ dayCode }) => dayCode === code) : always)
      .map((one) => `${time(one.startHour, one.startMinute)} - ${time(one.endHour, one.endMinute)}`)
      .sort()
    const before = rows.at(-1)
    if (before && before.hours.join() === hours.join()) before.last = day
    else rows.push({ first: day, last: day, hours })
  }
  const now = (today.getDay() + 6) % 7
  return rows.map(({ first, last, hours }) => ({
    days: first === last ? dayName(first) : `${dayName(first)} - ${dayName(last)}`,
    hours,
    isToday: first <= now && now <= last,
    isAlways: rows.length === 1 && /^00:00 - (23:59|24:00)$/.test(hours.join()),
  }))
}

const time = (...parts: (number | null)[]) => parts.map((part) => String(part ?? 0).padStart(2, '0')).join(':')
