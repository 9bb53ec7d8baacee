/** What an image from outside may be, at most. Whatever is larger than `maxDecodeDimension` shows scaled down to it. */
export interface VyrImageSecurityPolicy {
  name: string
  maxBytes: number
  /** Width times height. */
  maxPixels: number
  maxDimension: number
  maxDecodeDimension: number
  maxFrames: number
}

const policy = (
  name: string,
  megabytes: number,
  megapixels: number,
  maxDimension: number,
  maxDecodeDimension: number,
  maxFrames: number,
): VyrImageSecurityPolicy => ({
  name,
  maxBytes: megabytes * 1024 * 1024,
  maxPixels: megapixels * 1_000_000,
  maxDimension,
  maxDecodeDimension,
  maxFrames,
})

/** Pictures of the platform and of the editors. */
export const thumbnail = policy('thumbnail', 20, 24, 8192, 2048, 300)
/** A picture on the whole screen. */
export const preview = policy('preview', 20, 24, 8192, 4096, 300)
/** The member's own picture. */
export const avatar = policy('avatar', 2, 4, 4096, 1024, 1)
/** As text in base64. */
export const longestAvatar = Math.ceil(avatar.maxBytes / 3) * 4
/** Pictures within the editors' texts, from anywhere. */
export const html = policy('html', 5, 16, 8192, 2048, 100)
/** What the member sends. */
export const upload = policy('upload', 20, 24, 8192, 8192, 300)
/** Pictures within an animation; all of them together may have `animationPixels`. */
export const lottie = policy('lottie', 1, 8, 4096, 4096, 1)
export const animationPixels = 16_000_000
