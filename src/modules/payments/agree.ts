import { showQuestion } from '../../core/dialogs/dialogs'
import { minorUnits } from '../../core/format/money'
import { formatPrice, type PricePart } from '../../core/format/price'
import { t } from '../../core/translations/texts'

/** As the member reads it. */
type Price = readonly PricePart[]

/** Money, and each kind of points. */
function amountsOf(price: Price) {
  const amounts = new Map<string, number>()
  for (const part of price) {
    const [kind, amount] =
      'points' in part ? [`points ${part.pointType ?? ''}`, part.points] : ['money', minorUnits(part.money)]
    amounts.set(kind, (amounts.get(kind) ?? 0) + amount)
  }
  return amounts
}

const isMore = (now: Price, agreed: Price) => {
  const before = amountsOf(agreed)
  return [...amountsOf(now)].some(([kind, amount]) => amount > (before.get(kind) ?? 0))
}

/**
 * Right before something is booked or paid: what it costs now. Where that is more than the member has agreed to, in money
 * or in points, he is asked again. null: he doesn't want it so, or nobody knows the price.
 */
export async function agree(agreed: Price, ask: () => Promise<Price | null>): Promise<Price | null> {
  const now = await ask()
  if (!now || !isMore(now, agreed)) return now
  const wants = await showQuestion({ message: t('payments.charge.price_changed', { money: formatPrice(now) }) })
  return wants ? agree(now, ask) : null
}
