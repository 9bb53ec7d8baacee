import { fromBase64 } from '../base64'
import { urlWithoutQuery } from '../device/links'
import { logger } from '../device/logger'
import { ImageRejection } from '../network/downloadLimits'
import { type ImageHeader, readImageHeader } from './imageHeader'
import { avatar, longestAvatar, upload, type VyrImageSecurityPolicy } from './imagePolicies'

const log = logger('ImageSecurity')

/** Refuses an image by its size and by what its header says, before anything decodes it. */
export function checkImageBytes(bytes: Uint8Array, policy: VyrImageSecurityPolicy): ImageHeader {
  const { maxBytes, maxDimension, maxPixels, maxFrames } = policy
  if (bytes.length > maxBytes) throw new ImageRejection('tooManyBytes', `${bytes.length} bytes, limit ${maxBytes}`)
  const header = readImageHeader(bytes)
  if (!header) throw new ImageRejection('unsupportedType', 'image format')
  const { width, height, frames } = header
  if (width > maxDimension || height > maxDimension)
    throw new ImageRejection('dimensionTooLarge', `${width}x${height}, limit ${maxDimension}`)
  if (width * height > maxPixels)
    throw new ImageRejection('tooManyPixels', `${width}x${height}, limit ${maxPixels} pixels`)
  if (frames > maxFrames) throw new ImageRejection('tooManyFrames', `${frames} frames, limit ${maxFrames}`)
  return header
}

/**
 * An image from outside, as it may show: the same, or a smaller copy where it has more pixels than a screen can use.
 * `source` names it in the log.
 */
export async function guardImage(image: Blob, policy: VyrImageSecurityPolicy, source?: string): Promise<Blob> {
  try {
    // Before its content comes into memory.
    if (image.size > policy.maxBytes)
      throw new ImageRejection('tooManyBytes', `${image.size} bytes, limit ${policy.maxBytes}`)
    const { width, height, frames } = checkImageBytes(new Uint8Array(await image.arrayBuffer()), policy)
    const scale = policy.maxDecodeDimension / Math.max(width, height)
    return scale < 1 && frames === 1 && !image.type.includes('svg') ? await scaled(image, width * scale) : image
  } catch (error) {
    if (error instanceof ImageRejection)
      log.warning(`Image rejected by the ${policy.name} policy: ${error.message}, source: ${urlWithoutQuery(source)}`)
    throw error
  }
}

/** The height follows the width: a photo may lie on its side, which its header doesn't tell. */
async function scaled(image: Blob, width: number) {
  const bitmap = await createImageBitmap(image, {
    resizeWidth: Math.max(1, Math.round(width)),
    resizeQuality: 'medium',
  })
  const canvas = new OffscreenCanvas(bitmap.width, bitmap.height)
  canvas.getContext('2d')!.drawImage(bitmap, 0, 0)
  bitmap.close()
  return canvas.convertToBlob({ type: image.type === 'image/jpeg' ? 'image/jpeg' : 'image/png', quality: 0.9 })
}

/** The member's picture, which the back end gives as text. null: none that can be shown. */
export async function decodeMemoryImage(base64: string | null): Promise<Blob | null> {
  if (!base64) return null
  if (base64.length > longestAvatar) {
    log.warning(`Memory image rejected: tooManyBytes (base64 length ${base64.length}, limit ${longestAvatar})`)
    return null
  }
  try {
    return await guardImage(new Blob([fromBase64(base64)]), avatar, 'avatar')
  } catch (error) {
    if (!(error instanceof ImageRejection)) log.warning('Memory image is not valid base64')
    return null
  }
}

/** Throws an `ImageRejection` for a file that the app doesn't send. */
export async function checkUploadImageFile(file: Blob) {
  if (file.size > upload.maxBytes)
    throw new ImageRejection('tooManyBytes', `${file.size} bytes, limit ${upload.maxBytes}`)
  checkImageBytes(new Uint8Array(await file.arrayBuffer()), upload)
}
