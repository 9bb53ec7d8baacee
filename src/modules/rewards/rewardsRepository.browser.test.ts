import { firstValueFrom } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig, AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { stringHash } from '../../core/database/model'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { NoConnectionException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { BasketRepository } from './basket/basketRepository'
import { Reward, type RewardPricePlan } from './reward'
import { pointsSection } from './rewardsFilter'
import { RewardsRepository } from './rewardsRepository'

const database = new IndexedDatabase(new ModelRegistry([Reward, DatabaseUpdateDatabaseModel]))
const request = vi.fn<(call: Call) => Promise<{ data: unknown }>>()
const plan = (code: string, more = {}) => ({ code, paymentVariant: 'P', points: 100, ...more })
const cup = (...pricePlans: object[]) => ({ code: 'CUP', status: 'A', name: 'Becher', pricePlans })
const shown = { mobileDisplayed: true, type: 'C' }
const bag = { code: 'BAG', status: 'A', name: 'Tasche' }
let rewards: RewardsRepository
const basket = new BasketRepository()

beforeEach(async () => {
  await database.init('key', async () => 'key')
  services.lazy(DatabaseService, () => database)
  services.lazy(ApiConfig, () => new ApiConfig())
  services.lazy(AppConfig, () => new AppConfig())
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  rewards = new RewardsRepository()
})
afterEach(() => database.reset())

/** What the back end has from now on. */
const offer = (...all: object[]) =>
  request.mockImplementation(async ({ path }) => ({ data: path === '/me/wishlist' ? [] : all }))
const inBasket = async () =>
  (await firstValueFrom(basket.watchStoredBasket())).map(({ item }) => [item.pricePlanCode, item.points, item.quantity])

test('a list that was asked for before a wish does not take it back', async () => {
  const wished: { code: string }[] = []
  let slow = Promise.resolve()
  request.mockImplementation(async ({ path, method }) => {
    if (method === 'POST') return { data: wished.push({ code: 'CUP' }) }
    const data = path === '/me/wishlist' ? [...wished] : [{ code: 'CUP' }]
    if (path === '/me/wishlist') await slow
    return { data }
  })
  await rewards.refreshRewards()
  let arrive = () => {}
  slow = new Promise((resolve) => (arrive = resolve))
  const asked = rewards.refreshRewards()
  await expect.poll(() => request).toHaveBeenCalledTimes(4)
  await rewards.setWishlisted('CUP', true)
  arrive()
  await asked
  const [cup] = await firstValueFrom(database.watchQuery(Reward))
  expect(cup?.wishlist).toBe(true)
})

test('without the member’s wishes the catalogue is there all the same, with those that were known', async () => {
  let wishes = async (): Promise<object[]> => {
    throw new NoConnectionException('No connection')
  }
  request.mockImplementation(async ({ path }) => ({ data: path === '/me/wishlist' ? await wishes() : [cup(), bag] }))
  const wished = async () =>
    (await firstValueFrom(rewards.watchRewards(() => ({ sort: [['code', 'asc']] })))).map(({ wishlist }) => wishlist)
  expect(await wished()).toEqual([null, null])

  wishes = async () => [{ code: 'CUP' }]
  await rewards.fetchWishes()
  expect(await wished()).toEqual([false, true])

  // A slow answer keeps nobody waiting.
  wishes = () => new Promise(() => {})
  rewards.refreshRewards()
  await expect.poll(() => request.mock.lastCall?.[0].path).toBe('/me/wishlist')
  expect(await wished()).toEqual([false, true])
})

test('a range of points finds what can be had for them in the app, now', async () => {
  const web = { channel: 'W' }
  const over = { endDate: '2020-01-01T00:00:00' }
  offer(
    { ...cup(plan('WEB', web), plan('APP', { points: 900 })), ...shown },
    { ...cup(plan('OVER', over), plan('NOW', { points: 200 })), ...shown, code: 'MUG' },
  )
  await rewards.refreshRewards()
  const count = (start: number | null, end: number | null) => rewards.countOffered(pointsSection({ start, end }).query!)
  expect(await Promise.all([count(null, 199), count(200, 200), count(0, 900), count(201, null)])).toEqual([0, 1, 2, 1])
})

test('each price has its line in the basket; taps in quick succession and a new list lose none', async () => {
  const divided = plan('FREE', { paymentVariant: 'D', maxPoints: 500, money: 0, maxMoney: 4 })
  offer(cup(plan('FIX'), divided))
  await rewards.refreshRewards()
  const reward = (await database.getById(Reward, stringHash('CUP')))!
  const [fix, free] = reward.availablePricePlans as [RewardPricePlan, RewardPricePlan]
  await Promise.all([
    basket.addToBasket(reward, fix),
    basket.addToBasket(reward, free, 300),
    rewards.refreshRewards(),
    basket.addToBasket(reward, fix),
    basket.addToBasket(reward, free, 50),
  ])
  const lines = [
    ['FIX', null, 2],
    ['FREE', 300, 1],
    ['FREE', 100, 1],
  ]
  expect(await inBasket()).toEqual(lines)

  const [first] = await firstValueFrom(basket.watchStoredBasket())
  await Promise.all([1, 1, -9].map((by) => basket.changeQuantity(first!, by)))
  expect((await inBasket())[0]).toEqual(['FIX', null, 1])
  await basket.removeBasketLine(first!)
  expect(await inBasket()).toEqual(lines.slice(1))

  // The price is gone, and then the rest.
  offer(cup(plan('FIX')))
  await rewards.refreshRewards()
  expect(await inBasket()).toEqual([])
  await expect(basket.addToBasket(reward, free)).rejects.toThrow('nicht verfügbar')
})

test('what was ordered leaves the basket for good; what came since stays', async () => {
  offer(cup(plan('FIX'), plan('OTHER')))
  await rewards.refreshRewards()
  const reward = (await database.getById(Reward, stringHash('CUP')))!
  const [fix, other] = reward.availablePricePlans as [RewardPricePlan, RewardPricePlan]
  await basket.addToBasket(reward, fix)
  const ordered = (await firstValueFrom(basket.watchStoredBasket())).map(({ item }) => item)
  for (const added of [fix, other]) await basket.addToBasket(reward, added)
  await basket.clearBasket(ordered)
  expect(await inBasket()).toEqual([
    ['FIX', null, 1],
    ['OTHER', null, 1],
  ])
  await basket.clearBasket((await firstValueFrom(basket.watchStoredBasket())).map(({ item }) => item))
  await rewards.refreshRewards()
  expect(await inBasket()).toEqual([])
})
