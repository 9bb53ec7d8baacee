import { CapacitorHttp } from '@capacitor/core'
import { checkDownload, type DownloadLimits, ImageRejection } from '../network/downloadLimits'
import { BadResponseException } from '../network/errors'
import type { Answer } from '../network/exchange'

const patience = 30_000
const mostRedirects = 5

/** The system fetches what the app's page may not read: files of servers that know nothing of the app. */
export async function shellDownload(address: string, limits: DownloadLimits): Promise<Answer> {
  let url = new URL(address)
  for (let hop = 0; ; hop++) {
    if (!/^https?:$/.test(url.protocol)) throw new ImageRejection('unsupportedType', `URL scheme ${url.protocol}`)
    const response = await CapacitorHttp.get({
      url: url.href,
      responseType: 'blob',
      disableRedirects: true,
      connectTimeout: patience,
      readTimeout: patience,
    })
    const headers = new Headers(response.headers)
    const location = headers.get('location')
    if (response.status < 300 || response.status > 399 || !location) {
      if (response.status === 200) checkDownload(limits, headers)
      return { status: response.status, headers, body: bytesOf(response.data, limits) }
    }
    if (hop === mostRedirects)
      throw new BadResponseException('Too many redirects', { details: { status: response.status } })
    url = new URL(location, url)
  }
}

function bytesOf(base64: unknown, { maxBytes }: DownloadLimits) {
  const text = typeof base64 === 'string' ? base64 : ''
  if ((text.length * 3) / 4 > maxBytes + 2)
    throw new ImageRejection('tooManyBytes', `more than ${maxBytes} bytes received`)
  return Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
}
