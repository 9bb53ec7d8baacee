import { catchError, combineLatest, distinctUntilChanged, of, switchMap } from 'rxjs'
import {
  activeNowQuery,
  advertisedFirst,
  and,
  anyOf,
  type DatabaseQuery,
  equalTo,
  evaluate,
} from '../../core/database/query'
import { NoDataError, ToldException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { LotteriesRepository } from '../lotteries/lotteriesRepository'
import type { Lottery } from '../lotteries/lottery'
import type { PointsBalance } from '../points/balance'
import { PointsRepository } from '../points/pointsRepository'
import type { BasketLine } from './basket/basket'
import { BasketRepository } from './basket/basketRepository'
import { Reward, type RewardPricePlan } from './reward'
import { RewardsRepository } from './rewardsRepository'
import { rewardAddToBasketSuccess } from './routes'

const repository = () => services.get(RewardsRepository)

export class RewardDetailsScreenModel extends FreshScreenModel {
  reward: Reward | null = null
  related: readonly Reward[] = []
  /** Whoever gets the reward takes part in it. */
  lottery: Lottery | null = null
  balance: PointsBalance | null = null
  /** The points that the member gives, by the code of each price that he divides himself. */
  given: Readonly<Record<string, number>> = {}
  #basket: readonly BasketLine[] = []
  #chosen: string | null = null
  readonly #code: string

  constructor({ rewardCode }: { rewardCode: string }) {
    super()
    this.#code = rewardCode
  }

  override get analyticsItem() {
    return { type: 'Reward', value: this.#code }
  }

  get plans() {
    return this.reward?.availablePricePlans ?? []
  }

  /** The first one until he chooses. */
  get plan() {
    return this.plans.find(({ code }) => code === this.#chosen) ?? this.plans[0] ?? null
  }

  /** At another time it would lie in the basket unseen. */
  get isAvailable() {
    return !!this.reward && evaluate(Reward, [this.reward], activeNowQuery()).length > 0
  }

  get isPosOnly() {
    return this.reward?.deliveryMethod === 'L'
  }

  /** An order is delivered in one way. */
  get hasBasketConflict() {
    const method = this.#basket.find(({ reward }) => reward.deliveryMethod)?.reward.deliveryMethod
    return !!method && method !== this.reward?.deliveryMethod
  }

  get canAddToBasket() {
    return this.isAvailable && !this.isPosOnly && !this.hasBasketConflict && !!this.plan
  }

  override load() {
    const reward = repository().watchReward(this.#code)
    this.watch(reward, (found) => {
      if (!found) throw new NoDataError('No reward')
      if (found.mobileDisplayed === false) throw new ToldException(t('rewards.details.unavailable_mobile'))
      this.reward = found
    })
    this.watch(services.get(BasketRepository).watchStoredBasket(), (lines) => {
      this.#basket = lines
    })
    const around = reward.pipe(
      distinctUntilChanged((one, other) => one?.lottery === other?.lottery && one?.type === other?.type),
      switchMap((found) => combineLatest([relatedTo(found), lotteryOf(found)])),
    )
    this.watchBeside(around, ([related, lottery]) => {
      this.related = related
      this.lottery = lottery
    })
    if (services.get(VyrAuthorizationService).isAuthorized)
      this.watchBeside(services.get(PointsRepository).watchBalance(), (balance) => {
        this.balance = balance
      })
  }

  override async refresh() {
    await Promise.all([repository().refreshReward(this.#code), repository().refreshRewards()])
  }

  choose({ code }: RewardPricePlan) {
    this.#chosen = code
    this.changed()
  }

  give({ code }: RewardPricePlan, points: number) {
    this.given = { ...this.given, [code ?? '']: points }
    this.choose({ code } as RewardPricePlan)
  }

  async addToBasket() {
    const { reward, plan } = this
    if (!reward || !plan?.code) return
    const added = await this.act(() =>
      services.get(BasketRepository).addToBasket(reward, plan, this.given[plan.code ?? '']),
    )
    if (added) services.get(NavigationService).showSheet(rewardAddToBasketSuccess, { rewardCode: reward.code })
  }
}

function relatedTo(reward: Reward | null) {
  const categories = reward?.categories?.map(({ code }) => code) ?? []
  if (!reward || !categories.length) return of([])
  const query: DatabaseQuery<Reward> = {
    filter: and(equalTo('type', reward.type), {
      type: 'embedded',
      property: 'categories',
      filter: anyOf('code', categories),
    }),
    where: ({ code }) => code !== reward.code,
    sort: advertisedFirst,
    limit: 10,
  }
  return repository().watchOffered(() => query)
}

const lotteryOf = (reward: Reward | null) =>
  reward?.lottery
    ? services
        .get(LotteriesRepository)
        .watchLottery(reward.lottery)
        .pipe(catchError(() => of(null)))
    : of(null)
