import { defer, ignoreElements, map, merge } from 'rxjs'
import { change, unlessDone } from '../../core/changes/change'
import { ApiConfig } from '../../core/configuration'
import { byName } from '../../core/database/byName'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import {
  activeNowQuery,
  advertisedFirst,
  and,
  anyOf,
  combine,
  type DatabaseQuery,
  equalTo,
  evaluate,
} from '../../core/database/query'
import { isForApp } from '../../core/format/pricePlan'
import { ApiClient, type Client, readList } from '../../core/network/apiClient'
import { isPlatformSince, MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { itemResource, know, listResource, networkBoundResource } from '../../core/network/resource'
import { ParametersService } from '../../core/reference/parametersService'
import { bearing } from '../../core/reference/tags'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Reward } from './reward'
import { RewardCategory } from './rewardCategory'
import { type InquiryAnswer, type InquiryPlace, inquiryOptions, RewardInquiryOption } from './rewardInquiry'

const types = ['C', 'V', 'S', 'L']
const query = { status: 'A', types: types.join(), onlyTheBestMatchedPricePlans: 'true' }

interface Answer {
  code: string
  category?: string
  categoryName?: string
  categories?: unknown
}

/** Older versions of the platform know one category only. */
const withCategories = (answer: Answer) =>
  isPlatformSince('5.12.0') || answer.categories || !answer.category
    ? answer
    : { ...answer, categories: [{ code: answer.category, name: answer.categoryName }] }

export class RewardsRepository {
  static readonly standard = () => new RewardsRepository(services.get(MembersBackEnd).client)

  readonly #rewards
  readonly #reward
  /** They come by themselves: the catalogue doesn't wait for them, and is there without them. */
  readonly #wishes
  readonly #categories = listResource(RewardCategory, () => ({
    client: 'platform',
    path: isPlatformSince('5.12.0') ? '/dictionary/R/categories' : '/reward-categories',
  }))
  readonly #client

  constructor(client: Client = 'platform') {
    this.#client = client
    this.#rewards = listResource(Reward, () => {
      const call = this.#list()
      // A guest has none, whoever used the phone before.
      const wishes = call.member ? {} : { wishlist: false }
      return {
        ...call,
        query: { ...query, additionalFields: 'attributes' },
        complete: (answer) => (answer as readonly Answer[]).map((one) => ({ ...withCategories(one), ...wishes })),
      }
    })
    this.#wishes = networkBoundResource<readonly Reward[], void>({
      model: Reward,
      key: () => 'wishlist',
      source: () => ({ client, path: '/me/wishlist', member: true }),
      fetch: async (call) => {
        const [{ data }] = await Promise.all([services.get(ApiClient).request(call), this.#rewards.refreshIfOld()])
        const wished = new Set((data as readonly { code: string }[]).map(({ code }) => code))
        return (tx) =>
          tx.put(
            Reward,
            [...tx.all(Reward).values()].map((one) => new Reward({ ...one, wishlist: wished.has(one.code) })),
          )
      },
      stored: () => services.get(DatabaseService).watchQuery(Reward, { where: ({ wishlist }) => !!wishlist }),
    })
    this.#reward = itemResource(Reward, (code: string) => ({
      ...this.#list(),
      path: this.#list().member ? path`/me/rewards/${code}` : path`/rewards/${code}`,
      query: { onlyTheBestMatchedPricePlans: 'true' },
      complete: withCategories,
    }))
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

  /** What a member can get now; without a query of his own, the advertised ones first. */
  watchOffered(query: () => DatabaseQuery<Reward> = () => ({ sort: advertisedFirst })) {
    return this.watchRewards(() => combine(offered(), query()))
  }

  async countOffered(query: DatabaseQuery<Reward>) {
    await this.#rewards.refreshIfOld()
    return services.get(DatabaseService).countQuery(Reward, combine(offered(), query))
  }

  /** Whatever the phone knows, without the member's wishes. */
  watchAll() {
    return this.#rewards.watch()
  }

  /** The query is made anew for each answer: it may ask what holds now. */
  watchRewards(query: () => DatabaseQuery<Reward>) {
    const wishes = defer(() => this.fetchWishes().catch(() => undefined)).pipe(ignoreElements())
    return merge(this.watchAll(), wishes).pipe(map((all) => evaluate(Reward, all, query())))
  }

  /** Which rewards the member has wished for, unless this phone has heard it lately. A guest has no wishes. */
  async fetchWishes({ force = false } = {}) {
    if (!services.get(VyrAuthorizationService).isAuthorized) return
    await (force ? this.#wishes.refresh() : this.#wishes.refreshIfOld())
  }

  async refreshRewards() {
    await this.#rewards.refresh()
    await this.fetchWishes({ force: true }).catch(() => undefined)
  }

  watchReward(code: string) {
    return this.#reward.watch(code)
  }

  refreshReward(code: string) {
    return this.#reward.refresh(code)
  }

  watchCategories() {
    return this.#categories.watch().pipe(map(byName))
  }

  refreshCategories() {
    return this.#categories.refresh()
  }

  /** What can be paid for with points at a pump; only without `simulate` is it reserved, and has its `inquiryId`. */
  async inquireRewards({ locationCode, terminalCode }: InquiryPlace, { simulate }: { simulate: boolean }) {
    const suffix = await services.get(ParametersService).get('MOBILE_TERMINAL_CODE_SUFFIX')
    const { data } = await services.get(ApiClient).request({
      client: this.#client,
      member: true,
      method: 'POST',
      path: '/appToMppa/me/reward-inquiries',
      query: { simulate: String(simulate) },
      body: {
        location: locationCode,
        amount: 0,
        date: new Date().toISOString(),
        rewardType: 'R',
        terminalCode: `${terminalCode}${suffix ?? ''}` || undefined,
        channel: services.get(ApiConfig).channelCode,
        products: [],
      },
    })
    return readList(RewardInquiryOption, inquiryOptions(data as InquiryAnswer))
  }

  /** Puts a reward on the member's wishlist, or takes it off. */
  setWishlisted(code: string, wishlist: boolean) {
    const method = wishlist ? 'POST' : 'DELETE'
    const call = { client: this.#client, method, path: path`/me/wishlist/${code}`, member: true } as const
    const done = wishlist ? 'REWARD_ALREADY_ON_WISHLIST' : 'REWARD_NOT_ON_WISHLIST'
    return change({
      model: Reward,
      resource: {
        watch: () => services.get(DatabaseService).watchById(Reward, stringHash(code)),
        reread: async (_, known) => {
          if (known) await know(Reward, code, known)
          await this.#wishes.reread()
        },
      },
      key: code,
      send: () => unlessDone(services.get(ApiClient).request(call), done),
      known: { wishlist },
      isDone: (reward) => !!reward.wishlist === wishlist,
      markStale: () => this.#wishes.markStale(),
    })
  }
}

/** What the catalogue holds, whatever narrows it further. */
const offered = (): DatabaseQuery<Reward> => ({
  filter: and(activeNowQuery().filter!, equalTo('mobileDisplayed', true), anyOf('type', types)),
  where: ({ pricePlans }) => !!pricePlans?.some(isForApp),
})
