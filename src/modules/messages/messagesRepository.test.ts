import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { snackbars } from '../../core/ui/screens/snackbar'
import { MessagesRepository } from './messagesRepository'

beforeEach(() => {
  vi.useFakeTimers()
  services.lazy(ApiClient, () => ({ request: () => new Promise(() => {}) }) as unknown as ApiClient)
  const database = { write: async () => {}, getById: async () => null }
  services.lazy(DatabaseService, () => database as unknown as DatabaseService)
})
afterEach(() => vi.useRealTimers())

test.each([
  ['acknowledge', 0],
  ['delete', 1],
] as const)('only who waits for an answer reads that it takes long: %s', async (deed, words) => {
  snackbars.next([])
  new MessagesRepository()[deed](7)
  await vi.advanceTimersByTimeAsync(11_000)
  expect(snackbars.value).toHaveLength(words)
})
