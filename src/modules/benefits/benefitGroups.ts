import { compareNames } from '../../core/database/byName'
import type { VyrRecognitionSchemaDatabaseModel } from '../../core/reference/recognitionSchema'
import { type Benefit, BenefitPool } from './benefitPool'

export type BenefitsSort = readonly [property: string, direction: 'asc' | 'desc']

/** The benefits in each pool, and then the pools by their first benefit. */
export function orderPools(pools: readonly BenefitPool[], [property, direction]: BenefitsSort) {
  const sign = direction === 'asc' ? 1 : -1
  const compare = (a?: Benefit, b?: Benefit) =>
    sign *
    (property === 'helperName'
      ? compareNames(a?.rewardName ?? null, b?.rewardName ?? null)
      : Number(a?.selected ?? false) - Number(b?.selected ?? false))
  return pools
    .map((pool) => new BenefitPool({ ...pool, availableBenefits: pool.benefits.toSorted(compare) }))
    .toSorted((a, b) => compare(a.benefits[0], b.benefits[0]))
}

export interface BenefitTierSection {
  tierCode: string
  tierName: string | null
  pools: readonly BenefitPool[]
  anySelectable: boolean
}

interface Tier {
  code: string
  priority: number | null
}

/** By what the member has now, what the higher tiers bring, and what has nothing to do with tiers. */
export function groupPools(
  schema: Pick<VyrRecognitionSchemaDatabaseModel, 'code' | 'recognitionTiers'>,
  current: Tier | null,
  pools: readonly BenefitPool[],
  sort: BenefitsSort,
) {
  const belongs = ({ schemaCode, tierCode }: BenefitPool) => schemaCode === schema.code && !!tierCode
  const higher = (schema.recognitionTiers ?? [])
    .filter(({ priority }) => current && (priority ?? 0) < (current.priority ?? 0))
    .toSorted((a, b) => (b.priority ?? 0) - (a.priority ?? 0))
  const next = higher.map(({ code, name }): BenefitTierSection => {
    const own = pools.filter(({ tierCode }) => tierCode === code)
    return {
      tierCode: code,
      tierName: name,
      pools: orderPools(own, sort),
      anySelectable: own.some(({ selectable }) => selectable),
    }
  })
  return {
    current: orderPools(
      pools.filter((pool) => belongs(pool) && pool.tierCode === current?.code),
      sort,
    ),
    next: next.filter((section) => section.pools.length),
    other: orderPools(
      pools.filter((pool) => !belongs(pool)),
      sort,
    ),
  }
}
