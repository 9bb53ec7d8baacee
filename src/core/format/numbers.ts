import { formatLocale } from './locale'

// Made when first used: the browser needs a moment for each, which the first screen shouldn't pay.
const formats = new Map<string, Intl.NumberFormat>()

/** With at least and at most so many decimals. */
export function numberFormat(fewest: number, most: number, useGrouping = true) {
  const key = `${formatLocale()} ${fewest} ${most} ${useGrouping}`
  let format = formats.get(key)
  if (!format) {
    format = new Intl.NumberFormat(formatLocale(), {
      minimumFractionDigits: fewest,
      maximumFractionDigits: most,
      useGrouping,
    })
    formats.set(key, format)
  }
  return format
}

/** What groups the digits, where it is known: the browser takes long for the first format that it makes. */
const groups: Readonly<Record<string, string>> = {
  de: '.',
  'de-DE': '.',
  'en-DE': '.',
  en: ',',
  'en-US': ',',
  'en-GB': ',',
}

/** 1284 → "1.284" */
export function formatWhole(value: number) {
  const group = groups[formatLocale()]
  return group && Number.isSafeInteger(value)
    ? String(value).replace(/\B(?=(\d{3})+$)/g, group)
    : numberFormat(0, 0).format(value)
}

/** 1284 → "1284" */
export const formatNumber = (value: number) => numberFormat(0, 0, false).format(value)

/** 2.50 → "2,5" */
export const formatDecimal = (value: number) => numberFormat(0, 2, false).format(value)

const notations = new Map<string, { pattern: RegExp; group: RegExp; decimal: string }>()

function notation() {
  let made = notations.get(formatLocale())
  if (!made) {
    const parts = numberFormat(1, 1).formatToParts(12345.6)
    const sign = (type: string) => parts.find((part) => part.type === type)!.value
    // Where a narrow blank groups, any blank does.
    const [group, decimal] = [sign('group').replace(/\s/, '\\s'), sign('decimal')]
    made = {
      group: new RegExp(`[${group}]`, 'g'),
      decimal,
      pattern: new RegExp(`^[-−]?(?=.*\\d)(\\d{1,3}([${group}]\\d{3})+|\\d*)([${decimal}]\\d*)?$`),
    }
    notations.set(formatLocale(), made)
  }
  return made
}

/** Reads a number as the member's language writes it. A grouping sign in a wrong place is refused: "9.50" isn't 950. */
export function parseNumber(text: string | null | undefined): number | null {
  const typed = text?.trim() ?? ''
  const { pattern, group, decimal } = notation()
  if (!pattern.test(typed)) return null
  return Number(typed.replaceAll(group, '').replace(decimal, '.').replace('−', '-'))
}

/** "12,7" → 12 */
export function parseInteger(text: string | null | undefined): number | null {
  const number = parseNumber(text)
  return number === null ? null : Math.trunc(number)
}

/** 1500000 → "1,5 MB" */
export function formatByteSize(bytes: number) {
  const names = ['B', 'kB', 'MB', 'GB', 'TB']
  let value = Math.max(0, bytes)
  // What would round up to 1000 belongs to the next unit.
  while (value >= 999.95 && names.length > 1) {
    value /= 1000
    names.shift()
  }
  return `${numberFormat(0, 1).format(value)} ${names[0]}`
}
