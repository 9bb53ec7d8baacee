import { BadResponseException } from '../errors'
import type { DownloadLimits } from '../network/downloadLimits'
import { exchange } from '../network/exchange'

const patience = 30_000

/** A file from anywhere in the web, without a word on who asks. In a browser, its server must allow the app to read it. */
export async function fetchOutside(address: string, limits: DownloadLimits): Promise<{ file: Blob; headers: Headers }> {
  // The app keeps it, and knows when it has to go: no copy of the browser's own.
  const request = { address, method: 'GET', headers: {}, cache: 'no-store' } as const
  const { status, headers, body } = await exchange(request, { timeout: patience, download: limits })
  if (status !== 200 || !body.length) throw new BadResponseException('No file', { details: { status } })
  return { file: new Blob([body], { type: headers.get('content-type') ?? '' }), headers }
}
