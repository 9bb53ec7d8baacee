import { BehaviorSubject, combineLatest, switchMap } from 'rxjs'
import { combine, type DatabaseQuery, embedded, equalTo } from '../../core/database/query'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { activeCount, filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { BasketRepository } from './basket/basketRepository'
import type { Reward } from './reward'
import type { RewardCategory } from './rewardCategory'
import { rewardsFilter } from './rewardsFilter'
import { RewardsRepository } from './rewardsRepository'
import { type CatalogueFilter, type CategoryArguments, rewardsCategoryDetails, rewardsList } from './routes'

/** A page of the catalogue: all of it, or one category, as the member narrows it. */
export class CatalogueModel extends FreshScreenModel {
  rewards: readonly Reward[] = []
  basketCount = 0
  readonly filter: CatalogueFilter
  readonly #categoryCode: string | null
  readonly #listed: boolean
  #categories: readonly RewardCategory[] = []
  #shown: ListFilter
  #step = 0

  /** `listed`: only the rewards, whatever lies in their category. */
  constructor({ categoryCode, filter }: CategoryArguments = {}, listed = false) {
    super()
    this.#listed = listed
    this.#categoryCode = categoryCode ?? null
    this.filter = filter ?? new BehaviorSubject(rewardsFilter())
    this.#shown = this.filter.value
  }

  /** What the member has asked for begins at its top. */
  override get step() {
    return String(this.#step)
  }

  override get analyticsItem() {
    const value = this.#categoryCode
    return value ? { type: 'Reward category', value } : undefined
  }

  get isNarrowed() {
    return activeCount(this.filter.value) > 0
  }

  /** Whatever the member asks for, the page shows only this. */
  get ofCategory(): DatabaseQuery {
    const code = this.#categoryCode
    return code ? { filter: embedded('categories', equalTo('code', code)) } : {}
  }

  get category() {
    return this.#categories.find(({ code }) => code === this.#categoryCode)
  }

  /** Those to choose from, until the member asks for something else. */
  get subcategories() {
    return this.isNarrowed || this.#listed ? [] : this.#within(this.#categoryCode)
  }

  #within(code: string | null) {
    return this.#categories.filter(({ parentCategory }) => (parentCategory || null) === code)
  }

  override load() {
    const repository = services.get(RewardsRepository)
    const rewards = this.filter.pipe(
      switchMap((filter) => {
        if (filter !== this.#shown) this.#step++
        this.#shown = filter
        return repository.watchOffered(() => combine(this.ofCategory, filterQuery(filter)))
      }),
    )
    // Both together, so that nothing jumps; but without the categories the rewards are there all the same.
    const categories = sideValue(repository.watchCategories(), [])
    this.watch(combineLatest([rewards, categories]), ([found, all]) => {
      this.rewards = found
      this.#categories = all
    })
    this.watch(services.get(BasketRepository).watchBasketCount(), (count) => {
      this.basketCount = count
    })
  }

  override async refresh() {
    const repository = services.get(RewardsRepository)
    await Promise.all([repository.refreshRewards(), repository.refreshCategories()])
  }

  apply(filter: ListFilter) {
    this.filter.next(filter)
  }

  open({ code }: RewardCategory) {
    this.#push(this.#within(code).length ? rewardsCategoryDetails : rewardsList, code)
  }

  showAll() {
    this.#push(rewardsList, this.#categoryCode)
  }

  #push(page: typeof rewardsList | typeof rewardsCategoryDetails, categoryCode: string | null) {
    const args = { categoryCode: categoryCode ?? undefined, filter: this.filter }
    services.get(NavigationService).pushNamed(page, args)
  }
}
