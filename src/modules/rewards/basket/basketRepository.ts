import { map } from 'rxjs'
import { DatabaseService } from '../../../core/database/database'
import { stringHash } from '../../../core/database/model'
import { activeNowQuery, evaluate } from '../../../core/database/query'
import { ToldException } from '../../../core/errors'
import { isDivided, priceOf } from '../../../core/format/pricePlan'
import { ApiClient, type Client, readItem } from '../../../core/network/apiClient'
import { MembersBackEnd } from '../../../core/network/endpoints'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Reward, RewardBasketItem, type RewardPricePlan } from '../reward'
import { RewardsRepository } from '../rewardsRepository'
import { type BasketLine, lineKey, linesOf, mostOfOne, type OrderedLine } from './basket'
import { type RedemptionRequest, RedemptionResult, redemptionBody } from './redemption'

/** What the member wants to order. Each line lies with its reward, and so outlives a new list of them. */
export class BasketRepository {
  static readonly standard = () => new BasketRepository(services.get(MembersBackEnd).client)

  readonly #client: Client

  constructor(client: Client = 'platform') {
    this.#client = client
  }

  watchBasket() {
    return services
      .get(RewardsRepository)
      .watchAll()
      .pipe(map((all) => linesOf(evaluate(Reward, all, activeNowQuery()))))
  }

  /** The same without a look at the back end. */
  watchStoredBasket() {
    return services
      .get(DatabaseService)
      .watchQuery(Reward)
      .pipe(map((all) => linesOf(evaluate(Reward, all, activeNowQuery()))))
  }

  watchBasketCount() {
    return this.watchStoredBasket().pipe(map(({ length }) => length))
  }

  /** One more of a reward at a price. `given`: the points for one, where the member divides the price. */
  addToBasket({ code: rewardCode, lottery: lotteryCode }: Reward, plan: RewardPricePlan, given?: number) {
    const pricePlanCode = plan.code ?? ''
    const points = isDivided(plan) ? priceOf(plan, { points: given }).points : null
    const added = new RewardBasketItem({ rewardCode, pricePlanCode, points, lotteryCode, date: new Date() })
    return this.#changeBasket(rewardCode, (items, stored) => {
      if (!stored.availablePricePlans.some(({ code }) => code === pricePlanCode)) throw notAvailable()
      if (!items.some((item) => lineKey(item) === lineKey(added))) return [...items, added]
      return items.map((item) =>
        lineKey(item) === lineKey(added)
          ? new RewardBasketItem({
              ...item,
              quantity: item.quantity + 1,
              lotteryCode: item.lotteryCode ?? lotteryCode,
            })
          : item,
      )
    })
  }

  /** `by`: how many more, or less. */
  changeQuantity({ item }: BasketLine, by: number) {
    return this.#changeBasket(item.rewardCode, (items) =>
      items.map((one) => {
        if (lineKey(one) !== lineKey(item)) return one
        return new RewardBasketItem({ ...one, quantity: Math.max(1, Math.min(one.quantity + by, mostOfOne)) })
      }),
    )
  }

  removeBasketLine({ item }: BasketLine) {
    return this.#changeBasket(item.rewardCode, (items) => items.filter((one) => lineKey(one) !== lineKey(item)))
  }

  /** In one go, so that neither a second tap nor a new list undoes it. */
  #changeBasket(
    rewardCode: string,
    change: (items: readonly RewardBasketItem[], reward: Reward) => readonly RewardBasketItem[],
  ) {
    return services.get(DatabaseService).write([Reward], (tx) => {
      const reward = tx.all(Reward).get(stringHash(rewardCode))
      if (!reward) throw notAvailable()
      tx.put(Reward, [new Reward({ ...reward, basketItems: change(reward.basketItems ?? [], reward) })])
    })
  }

  /** What has been ordered leaves the basket; what the member has put there since stays. */
  clearBasket(ordered: readonly OrderedLine[]) {
    return services.get(DatabaseService).write([Reward], (tx) => {
      for (const rewardCode of new Set(ordered.map((line) => line.rewardCode))) {
        const reward = tx.all(Reward).get(stringHash(rewardCode))
        const items = (reward?.basketItems ?? []).map((item) => {
          const taken = ordered.find((line) => lineKey(line) === lineKey(item))?.quantity ?? 0
          return new RewardBasketItem({ ...item, quantity: item.quantity - taken })
        })
        // An empty list: with none, the stored lines would stay.
        const basketItems = items.filter(({ quantity }) => quantity > 0)
        if (reward) tx.put(Reward, [new Reward({ ...reward, basketItems })])
      }
    })
  }

  /** Orders rewards; or only says what that would cost. */
  async redeem(request: RedemptionRequest, { simulate, signal }: { simulate: boolean; signal?: AbortSignal }) {
    const { data } = await services.get(ApiClient).request({
      client: this.#client,
      method: 'POST',
      path: '/me/redemptions',
      query: { simulate: String(simulate) },
      body: redemptionBody(request),
      member: true,
      signal,
    })
    return readItem(RedemptionResult, data)
  }
}

const notAvailable = () => new ToldException(t('rewards.errors.reward_not_available'))
