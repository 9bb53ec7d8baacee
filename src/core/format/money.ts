import { t } from '../translations/texts'
import { numberFormat } from './numbers'

export interface Currency {
  code: string
  symbol: string
}

let currencies: readonly Currency[] = []
let defaultCurrency: Currency | null = null

/** From the back end, as soon as it has told them. */
export function setCurrencies(all: readonly Currency[], standard: Currency | null) {
  currencies = all
  defaultCurrency = standard
}

/** Without a code: of the programme's own currency. */
export function currencySymbol(code?: string | null) {
  if (!code) return defaultCurrency?.symbol || t('core.formatters.money_unit')
  return currencies.find((currency) => currency.code === code)?.symbol || commonSymbol(code)
}

function commonSymbol(code: string) {
  try {
    const parts = new Intl.NumberFormat('de', { style: 'currency', currency: code }).formatToParts(0)
    return parts.find(({ type }) => type === 'currency')?.value ?? code
  } catch {
    return code
  }
}

interface MoneyFormat {
  /** Its code; the programme's own when there is none. */
  currency?: string | null
  /** Instead of the currency's; an empty one gives the number alone. */
  symbol?: string
  absolute?: boolean
  negate?: boolean
  separator?: string
  multiplier?: number
  decimals?: number
}

/** 9.5 → "9,50 €" */
export function formatMoney(amount: number | null | undefined, format: MoneyFormat = {}) {
  const { currency, symbol = currencySymbol(currency), separator = ' ', decimals = 2 } = format
  const number = numberFormat(decimals, decimals).format(signed(amount, format))
  return symbol ? `${number}${separator}${symbol}` : number
}

export function signed(
  value: number | null | undefined,
  { absolute, negate, multiplier = 1 }: Pick<MoneyFormat, 'absolute' | 'negate' | 'multiplier'>,
) {
  const number = value ?? 0
  // Adding 0 makes the 0 of a negated 0, which would show as "-0".
  return (absolute ? Math.abs(number) : negate ? -number : number) * multiplier + 0
}
