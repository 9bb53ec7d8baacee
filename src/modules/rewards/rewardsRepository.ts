import { map } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import { activeNowQuery, and, anyOf, type DatabaseQuery, equalTo, evaluate } from '../../core/database/query'
import { ApiClient, type Client } from '../../core/network/apiClient'
import { ApiException } from '../../core/network/errors'
import { path } from '../../core/network/path'
import { countChange, listResource } from '../../core/network/resource'
import { bearing } from '../../core/reference/tags'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Reward } from './reward'

const types = ['C', 'V', 'S', 'L']
const query = { status: 'A', types: types.join(), onlyTheBestMatchedPricePlans: 'true' }

/** The app's own price plans, or those for every channel. */
const forApp = ({ channel }: { channel: string | null }) => !channel || channel === 'O'
export const shownPricePlan = ({ pricePlans }: Reward) => pricePlans?.find(forApp) ?? null

export class RewardsRepository {
  readonly #rewards
  readonly #client

  constructor(client: Client = 'platform') {
    this.#client = client
    this.#rewards = listResource(Reward, () => {
      const call = { ...this.#list(), query: { ...query, additionalFields: 'attributes' } }
      if (!call.member) return call
      return {
        ...call,
        async complete(rewards, ask) {
          const liked = (await ask({ client, path: '/me/wishlist', member: true })) as readonly { code: string }[]
          const codes = new Set(liked.map(({ code }) => code))
          return (rewards as readonly { code: string }[]).map((one) => ({ ...one, wishlist: codes.has(one.code) }))
        },
      }
    })
  }

  #list() {
    const member = services.get(VyrAuthorizationService).isAuthorized
    return { client: this.#client, path: member ? '/me/rewards' : '/rewards', query, member }
  }

  /** The codes of those that bear one of these tags, as far as the back end can say. */
  codesBearing(tags: readonly { code: string }[]) {
    return bearing(tags, this.#list(), 'code')
  }

  /** A few for the home screen. */
  watchAdvertised() {
    return this.watchOffered().pipe(map((all) => all.slice(0, 10)))
  }

  /** What a member can get now, the advertised ones first. */
  watchOffered() {
    return this.watchRewards(() => ({
      filter: and(activeNowQuery().filter!, equalTo('mobileDisplayed', true), anyOf('type', types)),
      where: ({ pricePlans }) => !!pricePlans?.some(forApp),
      sort: [
        ['advertProbability', 'asc'],
        ['name', 'asc'],
      ],
    }))
  }

  /** The query is made anew for each answer: it may ask what holds now. */
  watchRewards(query: () => DatabaseQuery<Reward>) {
    return this.#rewards.watch().pipe(map((all) => evaluate(Reward, all, query())))
  }

  /** How many lines the member's basket has. */
  watchBasketCount() {
    return services
      .get(DatabaseService)
      .watchQuery(Reward)
      .pipe(map((all) => all.reduce((sum, { basketItems }) => sum + (basketItems?.length ?? 0), 0)))
  }

  refreshRewards() {
    return this.#rewards.refresh()
  }

  /** Puts a reward on the member's wishlist, or takes it off. */
  async setWishlisted(code: string, wishlist: boolean) {
    const method = wishlist ? 'POST' : 'DELETE'
    try {
      await services
        .get(ApiClient)
        .request({ client: this.#client, method, path: path`/me/wishlist/${code}`, member: true })
    } catch (error) {
      const done = wishlist ? 'REWARD_ALREADY_ON_WISHLIST' : 'REWARD_NOT_ON_WISHLIST'
      if (!(error instanceof ApiException && error.code === done)) throw error
    }
    countChange(Reward)
    await services.get(DatabaseService).write([Reward], (tx) => {
      const reward = tx.all(Reward).get(stringHash(code))
      if (reward) tx.put(Reward, [new Reward({ ...reward, wishlist })])
    })
  }
}
