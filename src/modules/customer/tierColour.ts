import type { CSSProperties } from 'react'

/** The theme has a colour for each of the five highest tiers. */
export const tierColour = (tier: { priority: number | null } | null) => {
  const place = tier?.priority ?? -1
  return place >= 0 && place <= 4 ? `var(--tier${place + 1}Primary)` : 'var(--primaryBrand)'
}

export const tierStyle = (tier: { priority: number | null } | null) => ({ '--tier': tierColour(tier) }) as CSSProperties
