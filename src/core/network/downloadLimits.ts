import { AppException } from '../errors'

type VyrImageRejectionReason =
  | 'tooManyBytes'
  | 'tooManyPixels'
  | 'dimensionTooLarge'
  | 'tooManyFrames'
  | 'unsupportedType'
  | 'sourceNotAllowed'
  | 'previouslyRejected'

/** Content from outside that the app refuses to load or to show. */
export class ImageRejection extends AppException {
  readonly reason: VyrImageRejectionReason

  constructor(reason: VyrImageRejectionReason, details: string) {
    super(`${reason} (${details})`)
    this.reason = reason
  }
}

export interface DownloadLimits {
  maxBytes: number
  /** Whole types, or "image/*"; without any, all. */
  acceptedTypes?: readonly string[]
}

const megabytes = (count: number) => count * 1024 * 1024
const unnamed = ['application/octet-stream', 'binary/octet-stream']
export const imageDownload: DownloadLimits = { maxBytes: megabytes(20), acceptedTypes: ['image/*', ...unnamed] }
export const animationDownload: DownloadLimits = {
  maxBytes: megabytes(3),
  acceptedTypes: ['application/json', 'text/json', 'text/plain', ...unnamed],
}
export const fileDownload: DownloadLimits = { maxBytes: megabytes(100) }

/** Refuses an answer by what its headers say, before its content is read. */
export function checkDownload({ maxBytes, acceptedTypes }: DownloadLimits, headers: Headers) {
  const length = Number(headers.get('content-length') ?? 0)
  if (length > maxBytes) throw new ImageRejection('tooManyBytes', `Content-Length ${length}, limit ${maxBytes}`)
  const type = (headers.get('content-type') ?? '').replace(/;.*/, '').trim().toLowerCase()
  if (!type || !acceptedTypes) return
  if (acceptedTypes.includes(type) || acceptedTypes.includes(`${type.split('/')[0]}/*`)) return
  throw new ImageRejection('unsupportedType', `Content-Type ${type}`)
}
