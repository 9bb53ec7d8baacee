import type { PictureName } from './Picture'
import { pictureFor } from './pictureFor'

/** For these the editors keep a picture of its own for the dark theme; any other serves both. */
const withDarkVariant = new Set<string>([
  'core/close_variant_icon',
  'core/header_logo',
  'core/placeholder_large',
  'core/placeholder_small',
  'ext/header_logo',
  'ext/recognition_background',
])

/** Under this name the editors can put a picture in place of a built-in one, such as "walkthrough_step_1_2.0x". */
export function cmsImageAlias(name: PictureName, { dark = false, language = 'de', density = 1 }) {
  const variant = pictureFor(name, language) + (dark && withDarkVariant.has(name) ? '_dark' : '')
  return scaledImageName(variant.replace('/', '_'), density)
}

const densities = [1, 1.5, 2, 3, 4]

/** The editors keep each picture in several densities: the name of the one that fits the screen. */
export function scaledImageName(name: string, density: number) {
  const lower = densities.findLast((one) => one <= density) ?? 1
  const upper = densities.find((one) => one >= density) ?? 4
  const chosen = density < 2 || density > (lower + upper) / 2 ? upper : lower
  return chosen === 1 ? name : `${name}_${chosen.toFixed(1)}x`
}

/** "…/attachments/download/winter?project=mobile" is the file "winter". */
export const attachmentIdFromUrl = (address: string | null) =>
  (address ?? '')
    .replace(/^.*?\/attachments\/download\//s, '')
    .split('?', 1)[0]!
    .trim()
