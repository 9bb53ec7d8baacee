import { formatWhole } from '../../core/format/numbers'
import { t } from '../../core/translations/texts'
import type { LotteryRegistrationPrize } from './registrationResult'

const texts = {
  R: ['reward', 'rewards'],
  C: ['coupon', 'coupons'],
  P: ['points', 'points_multi'],
} as const

/** What the member has won, in a sentence. */
export function wonMessage(prize: LotteryRegistrationPrize | null) {
  const quantity = prize?.quantity ?? 1
  const [one, several] = texts[prize?.type as keyof typeof texts] ?? (['prize', 'prizes'] as const)
  const name = prize?.name ?? ''
  return t(`lotteries.join.won.${quantity === 1 ? one : several}`, {
    reward: name,
    coupon: name,
    coupons: name,
    points: name,
    prize: name,
    quantity: formatWhole(quantity),
    type: t('core.formatters.points_unit'),
  })
}
