import { expect, test, vi } from 'vitest'
import { PreferencesService } from '../../../core/device/storage'
import { UnclearOutcomeException } from '../../../core/errors'
import { services } from '../../../core/services'
import { OrdersRepository } from '../../orders/ordersRepository'
import { settleSentOrder } from './placeRedemption'

test('an order of which nobody can tell, as the member has read, is looked for once more, not at each start', async () => {
  const lines = [{ rewardCode: 'CUP', pricePlanCode: 'CUP_P', points: null, quantity: 1 }]
  const preferences = new Map<string, unknown>([['SentOrder', JSON.stringify({ lines, known: [1] })]])
  services.lazy<unknown>(PreferencesService, () => ({
    get: async (key: string) => preferences.get(key) ?? null,
    set: async (key: string, value: unknown) => void preferences.set(key, value),
  }))
  const freshOrders = vi.fn(async () => [{ orderId: 1 }, { orderId: 2 }])
  const freshOrder = async () => ({ orderId: 2, rewards: [{ code: null, pricePlanCode: null }] })
  services.lazy<unknown>(OrdersRepository, () => ({ refreshOrders: async () => {}, freshOrders, freshOrder }))
  await expect(settleSentOrder()).rejects.toThrow(UnclearOutcomeException)
  expect(await settleSentOrder()).toBeNull()
  expect(freshOrders).toHaveBeenCalledOnce()
})
