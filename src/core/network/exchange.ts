import {
  BadResponseException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  UnknownNetworkException,
} from './errors'

export interface Limits {
  /** The longest silence, in milliseconds. */
  timeout: number
  /** The largest content, in bytes. */
  size: number
  signal?: AbortSignal
}

export interface Answer {
  status: number
  headers: Headers
  body: Uint8Array<ArrayBuffer>
}

/** One request and its whole answer, whatever its status. Fails with a NetworkException only. */
export async function exchange(address: string, init: RequestInit, { timeout, size, signal }: Limits): Promise<Answer> {
  const details = { url: address, method: init.method }
  const stop = new AbortController()
  const tooSlow = () => stop.abort(new NetworkTimeoutException('No answer in time', { details }))
  const cancel = () => stop.abort(new RequestCancelledException('Cancelled', { details }))
  let silence = setTimeout(tooSlow, timeout)
  // An answer that drips for ever is none.
  const whole = setTimeout(tooSlow, timeout * 6)
  signal?.addEventListener('abort', cancel)
  if (signal?.aborted) cancel()
  try {
    const response = await fetch(address, { ...init, signal: stop.signal })
    const chunks: Uint8Array<ArrayBuffer>[] = []
    let received = 0
    for (const reader = response.body?.getReader(); reader; ) {
      const { done, value } = await reader.read()
      if (done) break
      clearTimeout(silence)
      silence = setTimeout(tooSlow, timeout)
      received += value.length
      chunks.push(value)
      if (received > size) {
        stop.abort(new BadResponseException(`more than ${size} bytes received`, { details }))
        throw stop.signal.reason
      }
    }
    return { status: response.status, headers: response.headers, body: joined(chunks, received) }
  } catch (cause) {
    if (stop.signal.aborted) throw stop.signal.reason
    // fetch reports every failure to reach the server as a TypeError.
    throw cause instanceof TypeError
      ? new NoConnectionException('No connection', { cause, details })
      : new UnknownNetworkException('Request failed', { cause, details })
  } finally {
    clearTimeout(silence)
    clearTimeout(whole)
    signal?.removeEventListener('abort', cancel)
  }
}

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
