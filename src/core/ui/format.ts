import { locale } from '../translations/texts'

// Made when first used: the browser needs a moment for it, which the first screen shouldn't pay.
let day: Intl.DateTimeFormat | undefined

export function formatDate(date: Date) {
  day ??= new Intl.DateTimeFormat(locale(), { day: '2-digit', month: '2-digit', year: 'numeric' })
  return day.format(date)
}
