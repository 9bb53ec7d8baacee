import { formatLocale } from './locale'

interface DateNotation {
  order: readonly ('day' | 'month' | 'year')[]
  sign: string
}

const dayFirst = ['day', 'month', 'year'] as const
const british = new Set(['GB', 'IE', 'DE', 'AT'])
const notations = new Map<string, DateNotation>()

/**
 * How the member's country writes a plain date. The browser would need 20 ms on an old phone to say what is known of the
 * app's own languages.
 */
export function dateNotation() {
  const locale = formatLocale()
  let notation = notations.get(locale)
  if (!notation) {
    notation = known(new Intl.Locale(locale)) ?? ask(locale)
    notations.set(locale, notation)
  }
  return notation
}

function known({ language, region = 'US' }: Intl.Locale): DateNotation | undefined {
  if (language === 'de') return { order: dayFirst, sign: '.' }
  if (language !== 'en') return undefined
  if (region === 'US') return { order: ['month', 'day', 'year'], sign: '/' }
  return british.has(region) ? { order: dayFirst, sign: '/' } : undefined
}

function ask(locale: string): DateNotation {
  const parts = new Intl.DateTimeFormat(locale, { day: '2-digit', month: '2-digit', year: 'numeric' }).formatToParts(0)
  const isPart = (type: string): type is (typeof dayFirst)[number] => dayFirst.some((part) => part === type)
  return {
    order: parts.map(({ type }) => type).filter(isPart),
    sign: parts.find(({ type }) => type === 'literal')?.value ?? '',
  }
}
