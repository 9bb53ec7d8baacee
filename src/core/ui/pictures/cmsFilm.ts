import type { AnimationName } from '../../../../assets/catalogue/animationSizes'
import { fromBase64 } from '../../base64'
import { logger } from '../../device/logger'
import { checkImageBytes } from '../../files/checkImage'
import { animationPixels, lottie } from '../../files/imagePolicies'
import { ImageRejection } from '../../network/downloadLimits'
import { aliasOf, cmsAnimations } from './cmsAnimation'

interface Layer {
  /** Shows another scene, by its id. */
  refId?: string
  shapes?: unknown[]
}
interface Film {
  /** Pictures, and scenes of their own. */
  assets?: { p?: string; u?: string; e?: number; id?: string; layers?: Layer[] }[]
  fonts?: { list?: { fPath?: string }[] }
  layers?: Layer[]
}

const log = logger('ImageSecurity')

/** The animation that the editors have put in place of a built-in one, if it has been fetched. */
export async function cmsFilm(name: AnimationName): Promise<object | undefined> {
  const animations = cmsAnimations()
  const alias = aliasOf(name)
  const file = await animations?.stored(alias)
  if (!file) return undefined
  try {
    return checkFilm(JSON.parse(await file.text()))
  } catch (error) {
    log.warning(`Animation rejected: ${error}, source: cms_animations/${alias}`)
    await animations?.refuse(alias)
    return undefined
  }
}

function dataOf(uri: string) {
  const [head = '', content = ''] = uri.split(/,(.*)/s)
  if (head.endsWith(';base64')) return fromBase64(content)
  return Uint8Array.from(decodeURIComponent(content), (letter) => letter.charCodeAt(0))
}

const mostLayers = 5000
const mostCopies = 30

/** Scenes within scenes and copies of copies: a few lines of them would keep the phone busy for ever. */
function checkRepetition(film: Film) {
  const scenes = new Map(film.assets?.map(({ id, layers }) => [id, layers]))
  const counts = new Map<readonly Layer[], number>()
  const count = (scene: readonly Layer[] = []): number => {
    const known = counts.get(scene)
    if (known !== undefined) return known
    // Until it is known: a scene that shows itself has no end.
    counts.set(scene, Number.POSITIVE_INFINITY)
    // One with much in it counts as several.
    const size = (layer: Layer) => 1 + JSON.stringify(layer).length / 2000
    const layers = scene.reduce((sum, one) => sum + size(one) + (one.refId ? count(scenes.get(one.refId)) : 0), 0)
    counts.set(scene, layers)
    return layers
  }
  let copies = 0
  JSON.stringify(film, (_, part) => {
    if (part?.ty === 'rp') copies += largest(part.c)
    return part
  })
  if (count(film.layers) > mostLayers || copies > mostCopies)
    throw new ImageRejection('unsupportedType', 'endless animation')
}

const largest = (value: unknown): number =>
  typeof value === 'object' && value ? Math.max(0, ...Object.values(value).map(largest)) : Number(value) || 0

/** What the player would fetch by itself goes; a picture within must be small enough to be drawn. */
export function checkFilm(film: Film) {
  if (!Array.isArray(film?.layers)) throw new ImageRejection('unsupportedType', 'no animation')
  checkRepetition(film)
  let pixels = 0
  for (const asset of film.assets ?? []) {
    if (asset.p === undefined) continue
    if (asset.p.startsWith('data:image/')) {
      const { width, height } = checkImageBytes(dataOf(asset.p), lottie)
      pixels += width * height
      if (pixels > animationPixels)
        throw new ImageRejection('tooManyPixels', `embedded images over ${animationPixels} pixels`)
    } else {
      log.warning(`Image reference blocked: ${asset.p.split(/[?#]/, 1)[0]}`)
      Object.assign(asset, { u: '', p: 'data:,', e: 1 })
    }
  }
  for (const font of film.fonts?.list ?? []) delete font.fPath
  return film
}
