import { t } from '../translations/texts'
import { numberFormat } from './numbers'
import { type Signs, signed } from './signs'
import { units } from './units'

interface MoneyFormat extends Signs {
  /** Its code; without one the programme's own. */
  currency?: string | null
  /** Instead of the currency's. */
  symbol?: string | null
  decimals?: number
}

/** No line ends between an amount and its currency. */
export const beforeCurrency = '\u00a0'

/** 9.5 → "9,50 €" */
export const formatMoney = (amount: number | null | undefined, format?: MoneyFormat) =>
  `${formatAmount(amount, format)}${beforeCurrency}${currencySymbol(format)}`

/** 9.5 → "9,50" */
export const formatAmount = (amount: number | null | undefined, { decimals = 2, ...signs }: MoneyFormat = {}) =>
  numberFormat(decimals, decimals).format(signed(amount, signs))

/** As payments have it: 19.99 → 1999. Further decimals are dropped, but for the noise of adding fractions. */
export const minorUnits = (money: number | null | undefined) => Math.trunc(Number(((money ?? 0) * 100).toFixed(6)))

export function currencySymbol({ currency, symbol }: MoneyFormat = {}) {
  if (symbol) return symbol
  if (!currency) return units.defaultCurrency?.symbol || t('core.formatters.money_unit')
  return units.currencies.find(({ code }) => code === currency)?.symbol || commonSymbol(currency)
}

function commonSymbol(currency: string) {
  try {
    const parts = new Intl.NumberFormat('de', { style: 'currency', currency }).formatToParts(0)
    return parts.find(({ type }) => type === 'currency')?.value ?? currency
  } catch {
    return currency
  }
}
