import { expect, test, vi } from 'vitest'
import { NetworkTimeoutException } from './errors'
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
