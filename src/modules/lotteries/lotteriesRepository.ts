import { map } from 'rxjs'
import { NothingSpentException, spend } from '../../core/changes/spend'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import { activeNowQuery, and, equalTo, evaluate } from '../../core/database/query'
import { isRefusal } from '../../core/errors'
import { ApiClient, type Client, readItem } from '../../core/network/apiClient'
import { MembersBackEnd } from '../../core/network/endpoints'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { waitBriefly } from '../../core/waitBriefly'
import { ExtCouponDatabaseModel } from '../coupons/coupon'
import { CouponRepository } from '../coupons/couponRepository'
import { changedByOperation, PointsRefreshService } from '../points/pointsRefreshService'
import { Lottery } from './lottery'
import { withParticipations, withWonPrizes } from './participations'
import { LotteryRegistrationResult } from './registrationResult'
import { repeatedGames, type Standing, standingIn, wonSince } from './standing'

const database = () => services.get(DatabaseService)
const isMember = () => services.get(VyrAuthorizationService).isAuthorized
const bySoonestEnd = [
  ['endDate', 'asc'],
  ['name', 'asc'],
] as const

export class LotteriesRepository {
  static readonly standard = () => new LotteriesRepository(services.get(MembersBackEnd).client)

  readonly #client
  readonly #lotteries
  readonly #lottery
  readonly #games = new Map<string, Promise<LotteryRegistrationResult>>()

  /** `client`: the back end that knows the members. */
  constructor(client: Client = 'platform') {
    this.#client = client
    const isPlatform = client === 'platform'
    this.#lotteries = listResource(Lottery, () =>
      isMember()
        ? { client, path: '/me/lotteries', member: true, ...(isPlatform && { complete: withParticipations }) }
        : { client: 'platform', path: '/lotteries' },
    )
    this.#lottery = itemResource(Lottery, (code: string) =>
      isMember()
        ? { client, path: path`/me/lotteries/${code}`, member: true, ...(isPlatform && { complete: withWonPrizes }) }
        : { client: 'platform', path: path`/lotteries/${code}` },
    )
  }

  /** The one that ends first comes first. */
  watchLotteries() {
    return this.#lotteries.watch().pipe(map((all) => evaluate(Lottery, all, { sort: bySoonestEnd })))
  }

  /** Those that run now. The gateway's are for whoever has agreed to the terms. */
  watchRunning() {
    return this.#lotteries.watch().pipe(
      map((all) =>
        evaluate(Lottery, all, {
          filter:
            this.#client === 'platform'
              ? activeNowQuery().filter
              : and(activeNowQuery().filter!, equalTo('consentBased', true)),
          sort: bySoonestEnd,
        }),
      ),
    )
  }

  watchLottery(code: string) {
    return this.#lottery.watch(code)
  }

  refreshLotteries() {
    return this.#lotteries.refresh()
  }

  refreshLottery(code: string) {
    return this.#lottery.refresh(code)
  }

  /** Joins with a coupon. */
  register(code: string, couponCode: string) {
    return this.#register(code, path`/me/lotteries/${code}/register`, couponCode, t('lotteries.join.coupon.unknown'))
  }

  /**
   * Plays a game, once: its result comes again, without another play, until the member has seen it. He may have left the
   * game before its end, or the phone the app.
   */
  play(code: string) {
    const running = this.#games.get(code)
    if (running) return running
    const game = this.#play(code).finally(() => this.#games.delete(code))
    this.#games.set(code, game)
    return game
  }

  watchUnseenResult(code: string) {
    return database().watchById(LotteryRegistrationResult, stringHash(code))
  }

  async markResultSeen(code: string) {
    await database().write([LotteryRegistrationResult], (tx) =>
      tx.remove(LotteryRegistrationResult, [stringHash(code)]),
    )
  }

  async #play(code: string) {
    const unseen = await database().getById(LotteryRegistrationResult, stringHash(code))
    if (unseen) return unseen
    const address = path`/me/lotteries/${code}/register-gamification`
    const result = await this.#register(code, address, '', t('lotteries.join.gamification.unknown'))
    await database().write([LotteryRegistrationResult], (tx) => tx.put(LotteryRegistrationResult, [result]))
    return result
  }

  async #standing(code: string) {
    await this.#lottery.refresh(code)
    const lottery = await database().getById(Lottery, stringHash(code))
    return lottery ? standingIn(lottery) : undefined
  }

  #register(code: string, address: string, couponCode: string, unclear: string) {
    const call = { client: this.#client, method: 'POST', path: address, body: { couponCode }, member: true } as const
    let isSent = false
    /** How he stood when he tried again. */
    let lately: Standing | undefined
    return spend<LotteryRegistrationResult, Standing>({
      name: `${address} ${couponCode}`,
      before: () => waitBriefly(this.#standing(code)),
      async send() {
        isSent = true
        const answer = services.get(ApiClient).request(call)
        const { data } = await answer.catch((error) => {
          // It had counted at the first try.
          if (isRefusal(error)) lately = undefined
          throw error
        })
        return new LotteryRegistrationResult({ ...readItem(LotteryRegistrationResult, data), lotteryCode: code })
      },
      look: async (first) => {
        if (couponCode && !isSent) {
          // Since the first try another coupon may have counted. This one does so once, however often it is sent: at once.
          lately = await waitBriefly(this.#standing(code))
          throw new NothingSpentException()
        }
        const before = lately ?? first
        const now = await this.#standing(code)
        if (!now || now.lots <= before.lots) return null
        const [wonPrize = null] = wonSince(before, now)
        return new LotteryRegistrationResult({ lotteryCode: code, winner: wonPrize && true, wonPrize })
      },
      repeated: async (before) => {
        const now = await this.#standing(code)
        return now && !couponCode ? repeatedGames(before, now) : null
      },
      changes: [...changedByOperation, Lottery, ExtCouponDatabaseModel],
      // The member waits for his result alone.
      reread: () =>
        Promise.all([
          this.#lottery.reread(code),
          services.get(PointsRefreshService).refreshAfterOperation(),
          services.get(CouponRepository).rereadCoupons(),
        ]),
      unclear,
    })
  }
}
