/*
 * Runs `settleSentOrder` and `placeRedemption` against services made of plain objects in memory.
 * The first test starts from a noted order whose answer is lost and asks what has become of it;
 * the second places an order and asks `repetitionOf` what the member is to read. Each registers
 * its services before the first call, as the code under test looks them up while it runs. In both,
 * order 1 is the known one, and the outcome hangs on the orders that come after it.
 */
import { of } from 'rxjs'
import { expect, test, vi } from 'vitest'
import { repetitionOf } from '../../../core/changes/spend'
import { lockOf } from '../../../core/changes/spendingNotes'
import { DatabaseService } from '../../../core/database/database'
import { PreferencesService } from '../../../core/device/storage'
import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { CouponRepository } from '../../coupons/couponRepository'
import { OrdersRepository } from '../../orders/ordersRepository'
import { PointsRefreshService } from '../../points/pointsRefreshService'
import type { BasketLine } from './basket'
import { BasketRepository } from './basketRepository'
import { placeRedemption, settleSentOrder } from './placeRedemption'
import { RedemptionResult } from './redemption'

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
    // `notedOrder` takes only null for "no note": undefined would go on to `JSON.parse` and throw.
    get: async (key: string) => preferences.get(key) ?? null,
    set: async (key: string, value: unknown) => void preferences.set(key, value),
  }))
  const freshOrders = vi.fn(async () => [{ orderId: 1 }, { orderId: 2 }])
  // Order 2 is new, as only 1 is known, but its null codes join to '', which equals neither
  // 'CUP_P' nor 'CUP'. So `find` can't match it and throws UnclearOutcomeException.
  const freshOrder = async () => ({ orderId: 2, rewards: [{ code: null, pricePlanCode: null }] })
  services.lazy<unknown>(OrdersRepository, () => ({ refreshOrders: async () => {}, freshOrders, freshOrder }))
  // The cases share this mock, so the calls of the first would count in the second.
  vi.mocked(showErrorDialog).mockClear()
  // The start and the basket's page ask at once.
  const asked = await Promise.allSettled([settleSentOrder(), settleSentOrder()])
  // Both calls wait for the one `settling` promise and so share its outcome.
  expect(asked.map(({ status }) => status)).toEqual(Array(2).fill(told ? 'rejected' : 'fulfilled'))
  // The note is gone by now: `settle` returns null before it asks for any orders.
  expect(await settleSentOrder()).toBeNull()
  expect(freshOrders).toHaveBeenCalledOnce()
  expect(showErrorDialog).toHaveBeenCalledTimes(told)
})

test.each([
  ['has arrived twice, the member reads it', 'CUP', 'jetzt 2-mal vor'],
  ['comes together with another one from his other phone, nobody speaks of it', 'TREES', null],
])('when an order %s', async (_, secondCode, told) => {
  const contents: Record<number, string> = { 1: 'CUP' }
  const orders = {
    freshOrders: async () => Object.keys(contents).map((id) => ({ orderId: Number(id) })),
    freshOrder: async (orderId: number) => ({ orderId, rewards: [{ code: contents[orderId], quantity: 1 }] }),
    rereadOrders: async () => {},
  }
  // The stored basket gives back this same line, so `isThere` holds; otherwise `place` would throw
  // before it sends.
  const line = { item: { rewardCode: 'CUP', pricePlanCode: 'CUP_P', points: null, quantity: 1 } } as BasketLine
  const basket = {
    watchStoredBasket: () => of([line]),
    clearBasket: async () => {},
    // Orders 2 and 3 appear only here, after `before` has taken `known` as [1]. Order 3 is the
    // placed one: with 'CUP' in both the count is 2 and there is a message, with 'TREES' it is 1
    // and there is none.
    async redeem() {
      Object.assign(contents, { 2: secondCode, 3: 'CUP' })
      return new RedemptionResult({ orderId: 3 })
    },
  }
  services.lazy<unknown>(PreferencesService, () => ({ get: async () => null, set: async () => {} }))
  services.lazy<unknown>(DatabaseService, () => ({ catchUp: async () => {}, write: async () => {} }))
  services.lazy<unknown>(OrdersRepository, () => orders)
  services.lazy<unknown>(BasketRepository, () => basket)
  services.lazy<unknown>(PointsRefreshService, () => ({ refreshAfterOperation: async () => {} }))
  services.lazy<unknown>(CouponRepository, () => ({ rereadCoupons: async () => {} }))
  const repetition = await repetitionOf(await placeRedemption({ lines: [line] }))
  expect(repetition?.message ?? null).toEqual(told && expect.stringContaining(told))
})
