import { beforeCurrency, currencySymbol, formatAmount } from './money'
import { formatPointsNumber, pointsUnit } from './points'
import { type Line, type PricePlan, priceOf } from './pricePlan'
import type { Signs } from './signs'

export interface PointsPricePart {
  points: number
  pointType?: string | null
  pointTypeName?: string | null
}
interface MoneyPricePart {
  money: number
  currency?: string | null
  currencySymbol?: string | null
}
export type PricePart = PointsPricePart | MoneyPricePart

export interface PriceStyle extends Signs {
  separator?: string
  /** A part that is 0 shows only when nothing else does, unless it is asked for. */
  showZeroPoints?: boolean
  showZeroMoney?: boolean
  /** Stands before the price, as in "3 x 50 Punkte". */
  quantity?: number
}

export type PricePlanShown = PricePlan &
  Partial<Omit<PointsPricePart, 'points'>> &
  Partial<Omit<MoneyPricePart, 'money'>>

/** What a line costs by its price plan, to be shown; without a line, one unit. */
export function priceParts(plan: PricePlanShown, line?: Line): PricePart[] {
  const { points, money } = priceOf(plan, line)
  const { pointType, pointTypeName, currency, currencySymbol } = plan
  return [
    ...(points === null ? [] : [{ points, pointType, pointTypeName }]),
    ...(money === null ? [] : [{ money, currency, currencySymbol }]),
  ]
}

interface PriceSpan {
  kind: 'number' | 'unit' | 'between'
  text: string
}

/** A price in pieces that a view can set apart. */
export function priceSpans(all: readonly PricePart[], style: PriceStyle = {}): PriceSpan[] {
  const { separator = ' + ', quantity = 1 } = style
  const shown = all.filter(
    (part) => amountOf(part) !== 0 || (isPoints(part) ? style.showZeroPoints : style.showZeroMoney),
  )
  const nonZero = (points: boolean) => shown.some((part) => isPoints(part) === points && amountOf(part) !== 0)
  const parts = shown.filter((part) => amountOf(part) !== 0 || !nonZero(isPoints(part)))
  const zero = all.find(isPoints) ?? all[0]
  const between = (text: string): PriceSpan => ({ kind: 'between', text })

  const spans = (parts.length ? parts : zero ? [zero] : []).map((part) => [
    { kind: 'number', text: isPoints(part) ? formatPointsNumber(part.points, style) : formatAmount(part.money, style) },
    between(isPoints(part) ? ' ' : beforeCurrency),
    { kind: 'unit', text: unitOf(part) },
  ]) as PriceSpan[][]
  const price = spans.flatMap((part, at) => (at ? [between(separator), ...part] : part))
  if (quantity === 1 || !price.length) return price
  return spans.length === 1
    ? [between(`${quantity} x `), ...price]
    : [between(`${quantity} x (`), ...price, between(')')]
}

/** "50 Punkte + 9,50 €" */
export const formatPrice = (parts: readonly PricePart[], style?: PriceStyle) =>
  priceSpans(parts, style)
    .map(({ text }) => text)
    .join('')

const isPoints = (part: PricePart): part is PointsPricePart => 'points' in part
const amountOf = (part: PricePart) => (isPoints(part) ? part.points : part.money)
const unitOf = (part: PricePart) =>
  isPoints(part)
    ? pointsUnit({ type: part.pointType, typeName: part.pointTypeName })
    : currencySymbol({ currency: part.currency, symbol: part.currencySymbol })
