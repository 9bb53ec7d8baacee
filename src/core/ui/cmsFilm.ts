import type { AnimationName } from '../../../assets/catalogue/animationSizes'
import { logger } from '../device/logger'
import { checkImageBytes } from '../files/checkImage'
import { animationPixels, lottie } from '../files/imagePolicies'
import { ImageRejection } from '../network/downloadLimits'
import { aliasOf, cmsAnimations } from './cmsAnimation'

interface Film {
  assets?: { p?: string; u?: string; e?: number }[]
  fonts?: { list?: { fPath?: string }[] }
  layers?: unknown[]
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
  const text = head.endsWith(';base64') ? atob(content) : decodeURIComponent(content)
  return Uint8Array.from(text, (letter) => letter.charCodeAt(0))
}

/** What the player would fetch by itself goes; a picture within must be small enough to be drawn. */
export function checkFilm(film: Film) {
  if (!Array.isArray(film?.layers)) throw new ImageRejection('unsupportedType', 'no animation')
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
