import { lookup } from '../../../core/translations/texts'
import type { HistoryItem } from '../history'
import { type Transaction, TransactionProduct, type TransactionTriggeredRule } from '../transaction'

/** Of a purchase the points are told once, for the whole of it: they are earned, and no price. */
export const bookedProducts = ({ type, products }: Transaction): readonly TransactionProduct[] =>
  (type === 'ER' ? products?.map((one) => new TransactionProduct({ ...one, points: null })) : products) ?? []

/** What was bought, at the pump too. */
export function productsOf({ transaction, refueling }: HistoryItem): readonly TransactionProduct[] {
  if (transaction) return transaction.type === 'BR' ? [] : bookedProducts(transaction)
  if (!refueling?.productCode) return []
  const { productCode, productName, quantity, finalAmount } = refueling
  return [
    new TransactionProduct({
      code: productCode,
      name: productName ?? productCode,
      quantity: quantity === null ? null : quantity / 100,
      value: finalAmount === null ? null : finalAmount / 100,
    }),
  ]
}

/** "POINTS:30, BONUS:2" → 32 */
export const rulePointsOf = ({ pointsTextVal }: Pick<TransactionTriggeredRule, 'pointsTextVal'>) =>
  (pointsTextVal ?? '')
    .split(',')
    .map((entry) => entry.slice(entry.lastIndexOf(':') + 1).trim())
    .reduce((sum, points) => sum + (/^[-+]?\d+$/.test(points) ? Number(points) : 0), 0)

/** As the programme calls it, or else the pump. */
export function statusTextOf({ transaction, refueling }: HistoryItem) {
  if (transaction) return transaction.statusName
  const status = refueling?.status?.toLowerCase()
  if (!status) return null
  const words = status.replaceAll('_', ' ')
  return lookup(`ext.transactions.details.general.statuses.${status}`) ?? words[0]!.toUpperCase() + words.slice(1)
}
