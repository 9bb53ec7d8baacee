import type { CSSProperties } from 'react'

type Tier = { priority: number | null } | null

/** The theme has colours for the five highest tiers, by these numbers; 0 for the others. */
const placeOf = (tier: Tier) => {
  const priority = tier?.priority ?? -1
  return priority >= 0 && priority <= 4 ? priority + 1 : 0
}

export const tierColour = (tier: Tier) => (placeOf(tier) ? `var(--tier${placeOf(tier)}Primary)` : 'var(--primaryBrand)')

export const tierStyle = (tier: Tier) => ({ '--tier': tierColour(tier) }) as CSSProperties

/** A card that is all in the tier's colour. */
export function tierCardStyle(tier: Tier): CSSProperties {
  if (!tier) return { background: 'var(--primaryBrandTint)', color: 'var(--onTint)' }
  const place = placeOf(tier)
  return place
    ? { background: `var(--tier${place}Secondary)`, color: `var(--onTier${place})` }
    : { background: 'var(--secondaryBrand)', color: 'var(--onPrimaryBrand)' }
}
