import { expect, test, vi } from 'vitest'
import { lockOf } from '../../../core/changes/spendingNotes'
import { PreferencesService } from '../../../core/device/storage'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { OrdersRepository } from '../../orders/ordersRepository'
import { settleSentOrder } from './placeRedemption'

vi.mock('../../../core/dialogs/dialogs', () => ({ showErrorDialog: vi.fn() }))

test.each([
  ['the member reads it at the next start', [{ lock: lockOf('order'), sent: Date.now() }], 1],
  ['as the member has read, nobody tells him again', [], 0],
])('of an order that can’t be told apart, %s, and no later start looks for it', async (_, tries, told) => {
  const lines = [{ rewardCode: 'CUP', pricePlanCode: 'CUP_P', points: null, quantity: 1 }]
  const preferences = new Map<string, unknown>([
    ['SentOrder', JSON.stringify({ lines, known: [1] })],
    ['UnansweredSpending', JSON.stringify(tries)],
  ])
  services.lazy<unknown>(PreferencesService, () => ({
    get: async (key: string) => preferences.get(key) ?? null,
    set: async (key: string, value: unknown) => void preferences.set(key, value),
  }))
  const freshOrders = vi.fn(async () => [{ orderId: 1 }, { orderId: 2 }])
  const freshOrder = async () => ({ orderId: 2, rewards: [{ code: null, pricePlanCode: null }] })
  services.lazy<unknown>(OrdersRepository, () => ({ refreshOrders: async () => {}, freshOrders, freshOrder }))
  vi.mocked(showErrorDialog).mockClear()
  // The start and the basket's page ask at once.
  const asked = await Promise.allSettled([settleSentOrder(), settleSentOrder()])
  expect(asked.map(({ status }) => status)).toEqual(Array(2).fill(told ? 'rejected' : 'fulfilled'))
  expect(await settleSentOrder()).toBeNull()
  expect(freshOrders).toHaveBeenCalledOnce()
  expect(showErrorDialog).toHaveBeenCalledTimes(told)
})
