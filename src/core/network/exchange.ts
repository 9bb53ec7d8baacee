import {
  AppException,
  BadCertificateException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  UnknownNetworkException,
} from '../errors'
import { checkDownload, type DownloadLimits, ImageRejection } from './downloadLimits'
import { discreetPath } from './path'

export interface SentRequest {
  address: string
  method: string
  headers: Readonly<Record<string, string>>
  /** A form goes as it is, all else as JSON. */
  body?: unknown
  /** Whether the browser may keep a copy of the answer. */
  cache?: 'default' | 'no-store'
}

interface Limits {
  /** The longest silence, in milliseconds. */
  timeout: number
  /** The same before the answer begins: connecting, sending and the back end's work take their time too. */
  firstTimeout?: number
  download: DownloadLimits
  signal?: AbortSignal
}

export interface Answer {
  status: number
  headers: Headers
  body: Uint8Array<ArrayBuffer>
}

export const isForm = (body: unknown): body is URLSearchParams | FormData =>
  body instanceof URLSearchParams || body instanceof FormData

function requestInit({ method, headers, body, cache }: SentRequest): RequestInit {
  // What is sent, such as a password, is for this server alone. A file may lie elsewhere.
  const redirect = method === 'GET' ? 'follow' : 'manual'
  const init = { method, headers, cache, redirect } as const
  if (isForm(body) || method === 'GET') return { ...init, body: body as BodyInit }
  // Some back ends refuse a change that names no type, though nothing comes with it.
  return { ...init, headers: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify(body) }
}

/** Bytes a millisecond: less than the poorest network that still is one. */
const slowest = 2

/** One request and its whole answer, whatever its status. Fails with an AppException only. */
export async function exchange(
  request: SentRequest,
  { timeout, firstTimeout, download, signal }: Limits,
): Promise<Answer> {
  // Without the query, which can hold what no error report should.
  const details = { url: discreetPath(request.address.split('?', 1)[0]!), method: request.method }
  const stop = new AbortController()
  const tooSlow = () => stop.abort(new NetworkTimeoutException('No answer in time', { details }))
  const cancel = () => stop.abort(new RequestCancelledException('Cancelled', { details }))
  let silence = setTimeout(tooSlow, firstTimeout ?? timeout)
  const started = Date.now()
  let received = 0
  // An answer that only drips is none; a long one may take its time.
  const judge = () => {
    if (received < slowest * (Date.now() - started)) tooSlow()
    else whole = setTimeout(judge, timeout)
  }
  let whole = setTimeout(judge, timeout * 6)
  signal?.addEventListener('abort', cancel)
  if (signal?.aborted) cancel()
  try {
    const sent = fetch(request.address, { ...requestInit(request), signal: stop.signal }).catch((cause) => {
      throw notReached(cause, details)
    })
    // In the stores' shells the phone itself sends, and doesn't listen to the signal.
    const response = await Promise.race([sent, aborted(stop.signal)])
    if (response.ok) checkDownload(download, response.headers)
    const chunks: Uint8Array<ArrayBuffer>[] = []
    for (const reader = response.body?.getReader(); reader; ) {
      const { done, value } = await reader.read()
      if (done) break
      clearTimeout(silence)
      silence = setTimeout(tooSlow, timeout)
      received += value.length
      chunks.push(value)
      if (received > download.maxBytes)
        throw new ImageRejection('tooManyBytes', `more than ${download.maxBytes} bytes received`)
    }
    return { status: response.status, headers: response.headers, body: joined(chunks, received) }
  } catch (cause) {
    if (stop.signal.aborted) throw stop.signal.reason
    // Nobody reads the rest.
    stop.abort()
    if (cause instanceof AppException) throw cause
    // So does an answer end whose rest can't be read.
    throw cause instanceof TypeError
      ? new NoConnectionException('No connection', { cause, details })
      : new UnknownNetworkException('Request failed', { cause, details })
  } finally {
    clearTimeout(silence)
    clearTimeout(whole)
    signal?.removeEventListener('abort', cancel)
  }
}

/** What the shells' own network on Android says of a server that it doesn't trust. */
const untrusted = /^SSL(Handshake|PeerUnverified)Exception$/

/** Nothing was answered: a browser says so with a TypeError, a shell with an error of its own. */
const notReached = (cause: { code?: unknown } | undefined, details: Record<string, unknown>) =>
  untrusted.test(String(cause?.code))
    ? new BadCertificateException('The server has another certificate', { cause, details })
    : new NoConnectionException('No connection', { cause, details })

const aborted = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason))
    if (signal.aborted) reject(signal.reason)
  })

function joined(chunks: readonly Uint8Array<ArrayBuffer>[], size: number) {
  if (chunks.length === 1) return chunks[0]!
  const all = new Uint8Array(size)
  let at = 0
  for (const chunk of chunks) {
    all.set(chunk, at)
    at += chunk.length
  }
  return all
}
