import { BehaviorSubject } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig } from '../../../core/configuration'
import { PreferencesService } from '../../../core/device/storage'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { Reward, RewardBasketItem, RewardPricePlan } from '../reward'
import { type BasketLine, linesOf } from './basket'
import { BasketRepository } from './basketRepository'
import { BasketScreenModel } from './basketScreenModel'
import { RedemptionResult, redemptionBody } from './redemption'

const bag = (...items: Partial<RewardBasketItem>[]) =>
  linesOf([
    new Reward({
      code: 'BAG',
      pricePlans: [
        { code: 'FIX', paymentVariant: 'S', points: 100, money: 19.99, pointType: 'P' },
        { code: 'FREE', paymentVariant: 'D', points: 100, maxPoints: 500, money: 1, maxMoney: 5, pointType: 'P' },
      ].map((plan) => new RewardPricePlan(plan)),
      basketItems: items.map((item) => new RewardBasketItem({ rewardCode: 'BAG', date: new Date(), ...item })),
    }),
  ])

const lines = new BehaviorSubject<readonly BasketLine[]>([])
const redeem = vi.fn<BasketRepository['redeem']>()
let model: BasketScreenModel | undefined
afterEach(() => model?.dispose())

function open(isAuthorized: boolean) {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized }) as VyrAuthorizationService)
  model = new BasketScreenModel()
  model.reload()
  return model
}
beforeEach(() => {
  services.lazy(ApiConfig, () => new ApiConfig())
  services.lazy(PreferencesService, () => ({ get: async () => null }) as unknown as PreferencesService)
  services.lazy(BasketRepository, () => ({ watchBasket: () => lines, redeem }) as unknown as BasketRepository)
  redeem.mockReset()
})

test('an older price that comes late never takes the place of the newer one', async () => {
  const answers: ((points: number) => void)[] = []
  redeem.mockImplementation(
    () => new Promise((resolve) => answers.push((points) => resolve(new RedemptionResult({ points })))),
  )
  lines.next(bag({ pricePlanCode: 'FIX' }))
  const model = open(true)
  lines.next(bag({ pricePlanCode: 'FIX', quantity: 2 }))
  // The same basket again, such as after a new list: nobody asks for its price twice.
  lines.next(bag({ pricePlanCode: 'FIX', quantity: 2 }))
  expect(answers).toHaveLength(2)
  answers[1]!(200)
  await expect.poll(() => model.isPricing).toBe(false)
  answers[0]!(100)
  await new Promise((resolve) => setTimeout(resolve))
  expect(model.totals?.points).toBe(200)
})

test('a guest sees what all of it costs together, by the list of prices', () => {
  lines.next(bag({ pricePlanCode: 'FIX', quantity: 3 }, { pricePlanCode: 'FREE', points: 300 }))
  const { totals } = open(false)
  expect(totals).toMatchObject({ moneyAmount: 62.97, pointTypes: [{ pointType: 'P', points: 600 }] })
  expect(redeem).not.toHaveBeenCalled()
})

test('an order names its prices, the points of a whole line where the member divides them, and who gets it', () => {
  const request = {
    lines: bag({ pricePlanCode: 'FIX', quantity: 2 }, { pricePlanCode: 'FREE', points: 200, quantity: 3 }),
    coupons: [],
    comment: '',
    deliveryAddress: { lastName: 'Vogt', street: 'Lindenallee', house: null },
    paymentMethod: 'CC' as const,
  }
  expect(redemptionBody(request)).toEqual({
    coupons: [],
    paymentMethod: 'CC',
    rewards: [
      { pricePlanCode: 'FIX', quantity: 2 },
      { pricePlanCode: 'FREE', quantity: 3, points: 600 },
    ],
    deliveryAddress: { name: 'Vogt', street: 'Lindenallee' },
  })
})
