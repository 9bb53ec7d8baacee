import { ApiConfig } from '../configuration'
import { services } from '../services'

/** A way to pay for one unit of something. */
export interface PricePlan {
  /** P: points, M: money, S: both, D: both, as the member divides the price himself. */
  paymentVariant?: string | null
  /** Of a divided price the fewest; `maxMoney` is what is then left to pay. */
  points?: number | null
  maxPoints?: number | null
  money?: number | null
  maxMoney?: number | null
  channel?: string | null
  startDate?: Date | null
  endDate?: Date | null
}

/** What a member buys by a plan: so many units, and what he gives for each where he divides the price. */
export interface Line {
  points?: number | null
  quantity?: number
}

export const isDivided = ({ paymentVariant }: PricePlan) => paymentVariant === 'D'
export const isForApp = ({ channel }: PricePlan) => !channel || channel === services.get(ApiConfig).channelCode

/** Those by which the member can pay here and now. */
export const applicablePricePlans = <P extends PricePlan>(plans: readonly P[] | null | undefined, now = new Date()) =>
  (plans ?? []).filter(
    (plan) =>
      ['P', 'S', 'M', 'D'].includes(plan.paymentVariant ?? '') &&
      isForApp(plan) &&
      !(plan.startDate && plan.startDate > now) &&
      !(plan.endDate && plan.endDate < now),
  )

const asks = ({ paymentVariant }: PricePlan, variants: string) => !!paymentVariant && variants.includes(paymentVariant)

/**
 * What a line costs, wherever that shows or is sent. null: the plan asks for nothing of that kind. Money is counted in
 * hundredths, so that three times 19.99 are 59.97.
 */
export function priceOf(plan: PricePlan, { points: given, quantity = 1 }: Line = {}) {
  const { points, money } = isDivided(plan) ? divided(plan, given) : plan
  return {
    points: points == null || !asks(plan, 'PSD') ? null : points * quantity,
    money: money == null || !asks(plan, 'MSD') ? null : (Math.round(money * 100) * quantity) / 100,
  }
}

function divided(plan: PricePlan, given: number | null | undefined) {
  const points = withinRange(plan, given)
  return { points, money: moneyFor(plan, points) }
}

/** The plan's range may have changed since the member chose. */
const withinRange = ({ points, maxPoints }: PricePlan, given: number | null | undefined) =>
  Math.max(points ?? 0, Math.min(given ?? 0, maxPoints ?? points ?? 0))

/** More points, less money. */
function moneyFor({ points, maxPoints, money, maxMoney }: PricePlan, given: number) {
  if (points == null || maxPoints == null || money == null || maxMoney == null || points === maxPoints) return null
  return ((maxPoints - given) * (maxMoney - money)) / (maxPoints - points) + money
}
