import { expect, test, vi } from 'vitest'
import { BadCertificateException, NetworkTimeoutException, NoConnectionException } from '../errors'
import { exchange } from './exchange'

test('a request ends in time where the phone sends it and hears no signal', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
  const sent = exchange(
    { address: 'https://api.example/me', method: 'POST', headers: {} },
    { timeout: 20, download: { maxBytes: 9 } },
  )
  await expect(sent).rejects.toThrow(NetworkTimeoutException)
  vi.unstubAllGlobals()
})

test.each([
  ['of a browser', new TypeError('Failed to fetch'), NoConnectionException],
  [
    'of a shell',
    Object.assign(new Error('Unable to resolve host'), { code: 'UnknownHostException' }),
    NoConnectionException,
  ],
  ['for a certificate', Object.assign(new Error('Pin'), { code: 'SSLHandshakeException' }), BadCertificateException],
])('a failure %s to reach the server', async (_, cause, kind) => {
  vi.stubGlobal('fetch', () => Promise.reject(cause))
  const sent = exchange(
    { address: 'https://api.example/me', method: 'POST', headers: {} },
    { timeout: 20, download: { maxBytes: 9 } },
  )
  await expect(sent).rejects.toThrow(kind)
  vi.unstubAllGlobals()
})

test.each([
  ['that only drips has no end', 1, 'No answer in time'],
  ['that is long may take its time', 5000, 60],
])('an answer %s', async (_, size, outcome) => {
  vi.useFakeTimers()
  let left = 60
  const pull = async (stream: ReadableStreamDefaultController) => {
    await new Promise((resolve) => setTimeout(resolve, 200))
    if (stream.desiredSize === null) return
    if (left--) stream.enqueue(new Uint8Array(size))
    else stream.close()
  }
  vi.stubGlobal('fetch', async (_: string, { signal }: { signal: AbortSignal }) => {
    const start = (stream: ReadableStreamDefaultController) =>
      signal.addEventListener('abort', () => stream.error(signal.reason))
    return new Response(new ReadableStream({ start, pull }))
  })
  const request = { address: 'https://api.example/file', method: 'GET', headers: {} }
  const sent = exchange(request, { timeout: 1000, download: { maxBytes: 1e9 } })
  const ended = sent.then(({ body }) => body.length / size, String)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await ended).toEqual(typeof outcome === 'string' ? expect.stringContaining(outcome) : outcome)
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
