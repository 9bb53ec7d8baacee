import { pictureSizes } from '../../../../assets/catalogue/pictureSizes'
import type { AppLogger } from '../../device/logger'
import { type PictureName, pictureAddress } from '../pictures/Picture'

const maxBytes = 5 * 1024 * 1024
/** Base64 takes four characters for three bytes, and something stands before it. */
const maxLength = Math.floor((maxBytes + 2) / 3) * 4 + 256

/** Where a picture in the editors' HTML may come from: the web, the text itself, or the app's own. */
export function imageSource(source: string, log: AppLogger) {
  if (source.startsWith('asset:')) return ownPicture(source)
  if (source.startsWith('data:image/')) {
    if (source.length <= maxLength) return source
    log.warning(`HTML data image rejected: tooManyBytes (data URI length ${source.length}, limit ${maxLength})`)
    return null
  }
  return /^https?:\/\//i.test(source) && URL.canParse(source) ? source : null
}

function ownPicture(source: string) {
  const name = source.replace(/^asset:\/*(assets\/images\/)?|\.\w+$|\.\w+\?.*$/g, '')
  return Object.hasOwn(pictureSizes, name) ? pictureAddress(name as PictureName) : null
}
