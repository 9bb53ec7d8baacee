import type { PointsPricePart, PricePart } from '../../../core/format/price'
import { priceOf } from '../../../core/format/pricePlan'
import type { Reward, RewardBasketItem, RewardPricePlan } from '../reward'

/** So many of a reward, at the price that the member has chosen. */
export interface BasketLine {
  reward: Reward
  plan: RewardPricePlan
  item: RewardBasketItem
}

/** Of one line. */
export const mostOfOne = 10_000

type Chosen = Pick<RewardBasketItem, 'rewardCode' | 'pricePlanCode' | 'points'>

/** A line as it was sent with an order. */
export type OrderedLine = Chosen & Pick<RewardBasketItem, 'quantity'>

/** The same reward at another price is another line. */
export const lineKey = ({ rewardCode, pricePlanCode, points }: Chosen) =>
  `${rewardCode}-${pricePlanCode}-${points ?? ''}`

const price = ({ plan, item }: BasketLine) => priceOf(plan, item)

/** What lies in the basket and can be ordered now, in the order in which it was put there. */
export const linesOf = (rewards: readonly Reward[]): readonly BasketLine[] =>
  rewards
    .flatMap((reward) => {
      if (!reward.basketItems?.length) return []
      const plans = reward.availablePricePlans
      return reward.basketItems.flatMap((item) => {
        const plan = plans.find(({ code }) => code === item.pricePlanCode)
        return plan ? { reward, plan, item } : []
      })
    })
    .toSorted((one, other) => Number(one.item.date) - Number(other.item.date))

export const costsMoney = (lines: readonly BasketLine[]) => lines.some((line) => (price(line).money ?? 0) > 0)

/** What a basket costs: as the back end works it out, or by the list of prices. */
export interface BasketTotals {
  points: number | null
  moneyAmount: number | null
  /** In place of `points`, where they are of several kinds. */
  pointTypes: readonly PointTypeTotal[] | null
  moneyDiscount?: number | null
  bonusPoints?: number | null
  bonusPointTypes?: readonly PointTypeTotal[] | null
}

interface PointTypeTotal {
  pointType: string | null
  pointTypeName: string | null
  points: number | null
}

/** For a guest, whom the back end tells nothing. */
export function totalsOf(lines: readonly BasketLine[]): BasketTotals {
  const types = new Map<string | null, PointTypeTotal & { points: number }>()
  let hundredths = 0
  for (const line of lines) {
    const { points, money } = price(line)
    hundredths += Math.round((money ?? 0) * 100)
    const { pointType, pointTypeName } = line.plan
    if (points !== null)
      types.set(pointType, { pointType, pointTypeName, points: points + (types.get(pointType)?.points ?? 0) })
  }
  return { points: null, moneyAmount: hundredths / 100, pointTypes: [...types.values()] }
}

/** What a basket costs, as it is shown. */
export const priceParts = ({ pointTypes, points, moneyAmount }: BasketTotals): readonly PricePart[] => [
  ...pointsParts(pointTypes, points),
  { money: moneyAmount ?? 0 },
]

/** Points as they are shown: by their kinds, where these are known. */
export const pointsParts = (types: BasketTotals['pointTypes'] | undefined, points: number | null | undefined) =>
  types?.length
    ? types.map((part): PointsPricePart => ({ ...part, points: part.points ?? 0 }))
    : points == null
      ? []
      : [{ points }]
