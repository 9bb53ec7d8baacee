import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { snackbars } from '../../core/ui/screens/snackbar'
import { MessageModel } from './message'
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

test('what is attached shows also when it comes long after the text', async () => {
  const answers: Record<string, readonly [seconds: number, answer: object]> = {
    '/me/messages/7': [0, { id: 7, subject: 'Ihre Rechnung' }],
    '/me/messages/7/attachments': [6, [{ id: 1, name: 'Rechnung.pdf' }]],
  }
  const request = async ({ path }: Call) => {
    const [seconds, data] = answers[path]!
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000))
    return { data }
  }
  services.lazy<unknown>(ApiClient, () => ({ request }))
  let saved: object | undefined
  const tx = {
    all: () => new Map([[7, saved]]),
    put(model: unknown, [item]: object[]) {
      if (model === MessageModel) saved = item
    },
  }
  const write = async (_: unknown, action: (on: object) => unknown) => action(tx)
  services.lazy<unknown>(DatabaseService, () => ({ write, getById: async () => null }))
  new MessagesRepository().refreshMessage(7)
  await vi.advanceTimersByTimeAsync(4000)
  expect(saved).toMatchObject({ subject: 'Ihre Rechnung', attachments: null })
  await vi.advanceTimersByTimeAsync(4000)
  expect(saved).toMatchObject({ subject: 'Ihre Rechnung', attachments: [{ name: 'Rechnung.pdf' }] })
})
