import { dateNotation } from './dateNotation'
import { formatLocale } from './locale'

// Made when first used: the browser needs a moment for it, which the first screen shouldn't pay.
const formats = new Map<string, Intl.DateTimeFormat>()

export function dateFormat(options: Intl.DateTimeFormatOptions) {
  const key = formatLocale() + JSON.stringify(options)
  let format = formats.get(key)
  if (!format) {
    format = new Intl.DateTimeFormat(formatLocale(), options)
    formats.set(key, format)
  }
  return format
}

const twoDigits = (part: number) => String(part).padStart(2, '0')

/** "14.03.1988" */
export function formatDate(date: Date) {
  const { order, sign } = dateNotation()
  const parts = { day: twoDigits(date.getDate()), month: twoDigits(date.getMonth() + 1), year: date.getFullYear() }
  return order.map((part) => parts[part]).join(sign)
}

/** "18:30", whatever the member's country */
export const formatTime = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`

/** "14.03.1988 09:30" */
export const formatDateTime = (date: Date) => `${formatDate(date)} ${formatTime(date)}`

/** "09:30, 14.03.1988" */
export const formatTimeAndDate = (date: Date) => `${formatTime(date)}, ${formatDate(date)}`

/** Reads a date as the member's language writes it, with or without a time. A day that doesn't exist is none. */
export function parseDate(text: string | null | undefined): Date | null {
  const { order } = dateNotation()
  const typed = /^\s*(\d+)\D(\d+)\D(\d+)(?:\s+(\d{1,2}):(\d{2}))?\s*$/.exec(text ?? '')
  if (!typed) return null
  const [, first, second, third, hour, minute] = typed.map(Number)
  const part = (type: 'day' | 'month' | 'year') => [first, second, third][order.indexOf(type)]!
  const [y, m, d] = [part('year'), part('month'), part('day')]
  const date = new Date(y, m - 1, d, hour || 0, minute || 0)
  // Two digits would count from 1900.
  date.setFullYear(y, m - 1, d)
  const real = date.getFullYear() === y && date.getMonth() === m - 1 && date.getDate() === d
  return real && date.getHours() === (hour || 0) && date.getMinutes() === (minute || 0) && y > 99 ? date : null
}

export const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate())

export const endOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate(), 23, 59, 59)

/** A plain date as back ends take it, such as "2027-03-31". */
export const isoDate = (date: Date) =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-')
