import { Phone } from '../device/phone'
import type { DownloadLimits } from '../network/downloadLimits'
import { BadResponseException } from '../network/errors'
import { services } from '../services'

/** A file from anywhere in the web, without a word on who asks for it. */
export async function fetchOutside(address: string, limits: DownloadLimits): Promise<{ file: Blob; headers: Headers }> {
  const { status, headers, body } = await services.get(Phone).download(address, limits)
  if (status !== 200 || !body.length) throw new BadResponseException('No file', { details: { status } })
  return { file: new Blob([body], { type: headers.get('content-type') ?? '' }), headers }
}
