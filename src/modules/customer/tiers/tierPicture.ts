import type { PictureName } from '../../../core/ui/pictures/Picture'

const pictures: Readonly<Record<string, PictureName>> = {
  drive: 'ext/icon_tier_drive',
  active: 'ext/icon_tier_active',
  sport: 'ext/icon_tier_sport',
}

/** Some programmes have tiers without one. */
export const tierPicture = (tier: { code: string } | null | undefined) => pictures[tier?.code.toLowerCase() ?? '']
