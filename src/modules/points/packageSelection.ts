import type { PointsPricePart } from '../../core/format/price'
import { applicablePricePlans, isDivided, priceOf } from '../../core/format/pricePlan'
import type { PointsOperationPackage, PointsOperationPricePlan } from './operationPackage'
import type { PointsOperationRequest } from './pointsOperation'

/** What the member has chosen of one package. */
export interface Choice {
  quantity: number
  /** The price plan's code. */
  plan?: string | null
  /** What he gives for a unit, by the code of each plan that leaves it to him. */
  points?: Readonly<Record<string, number>>
}

/** A way to pay for one unit. */
export interface PriceOption {
  plan: PointsOperationPricePlan
  /** The member divides the price between points and money himself. */
  divided: boolean
  points: number | null
  money: number | null
}

export interface PackageSelection {
  offer: PointsOperationPackage
  quantity: number
  options: readonly PriceOption[]
  /** The first one until the member chooses. */
  option: PriceOption | null
}

/** A choice outlives the list that it was made from: what has gone from there counts no more. */
export function selectionOf(offer: PointsOperationPackage, choice: Choice = { quantity: 0 }): PackageSelection {
  const options = applicablePricePlans(offer.pricePlans).map((plan): PriceOption => {
    return { plan, divided: isDivided(plan), ...priceOf(plan, { points: choice.points?.[plan.code ?? ''] }) }
  })
  const option = options.find(({ plan }) => plan.code === choice.plan) ?? options[0] ?? null
  return { offer, quantity: choice.quantity, options, option }
}

export const pointsOf = ({ offer, quantity }: PackageSelection): PointsPricePart => ({
  points: (offer.quantityInPackage ?? 0) * quantity,
  pointType: offer.pointType,
  pointTypeName: offer.pointTypeName,
})

/** The points of all packages, each kind once. */
export function totalsOf(taken: readonly PackageSelection[]) {
  const totals = new Map<string | null | undefined, PointsPricePart>()
  for (const part of taken.map(pointsOf)) {
    const known = totals.get(part.pointType)
    totals.set(part.pointType, known ? { ...known, points: known.points + part.points } : part)
  }
  return [...totals.values()]
}

export const requestedPackages = (taken: readonly PackageSelection[]): PointsOperationRequest['packages'] =>
  taken.flatMap(({ quantity, option }) =>
    option
      ? {
          code: option.plan.code ?? '',
          quantity,
          ...(option.divided && { dynamicPoints: (option.points ?? 0) * quantity }),
        }
      : [],
  )
