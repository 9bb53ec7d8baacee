import { firstValueFrom, map } from 'rxjs'
import { type Spending, spend } from '../../core/changes/spend'
import { and, equalTo, evaluate, isNullOrGreaterThan, isNullOrLessThan, or } from '../../core/database/query'
import { NoDataError } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { waitBriefly } from '../../core/waitBriefly'
import { CouponRepository } from '../coupons/couponRepository'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { BenefitPool } from './benefitPool'

export interface ChooseBenefitRequest {
  rewardCode: string
  benefitPoolCode: string
  benefitPoolId: number | null
  count: number
}

interface PoolAnswer {
  benefitPoolId?: number | null
  availableBenefits?: readonly { rewardCode?: string }[] | null
}
interface RewardAnswer {
  code?: string
  firstSmallImageSflId?: string | null
  resources?: unknown
}
interface ChosenAnswer {
  rewardCode?: string
  benefitPoolId?: number | null
}

const mine = { client: 'platform', member: true } as const
const rewardsOfMember: Call = { ...mine, path: '/me/rewards' }
const choices: Call = { ...mine, path: '/me/chosen-benefits' }

type Ask = (call: Call) => Promise<unknown>

/** The pools with the pictures of what is in them, and with what the member has chosen; `mustKnow`: not without that. */
export async function withChoices(pools: readonly PoolAnswer[], ask: Ask, mustKnow = false) {
  const [rewards, chosen] = (await Promise.all([
    waitBriefly(ask(rewardsOfMember)),
    mustKnow ? ask(choices) : waitBriefly(ask(choices)),
  ])) as [readonly RewardAnswer[] | undefined, readonly ChosenAnswer[] | undefined]
  return pools.map((pool) => ({
    ...pool,
    availableBenefits: (pool.availableBenefits ?? []).map((benefit) => {
      const reward = rewards?.find(({ code }) => code === benefit.rewardCode)
      return {
        ...benefit,
        // Empty: the editors have taken it away. Missing: nobody has said anything of it.
        ...(reward && {
          firstSmallImageSflId: reward.firstSmallImageSflId ?? '',
          resources: reward.resources ?? [],
        }),
        chosen: chosen?.filter(
          ({ rewardCode, benefitPoolId }) =>
            rewardCode === benefit.rewardCode && (benefitPoolId ?? null) === (pool.benefitPoolId ?? null),
        ),
      }
    }),
  }))
}

interface BenefitChange<B> {
  name: string
  call: Pick<Call, 'method' | 'path' | 'body'>
  before?: () => Promise<B>
  isDone: (before: B) => Promise<boolean>
  repeated?: Spending<object, B>['repeated']
}

export class BenefitsRepository {
  static readonly standard = () => new BenefitsRepository()

  /** How often the member's choices had to be learnt anew, and the last such time that they were. */
  #due = 0
  #learnt = 0
  readonly #pools = listResource(BenefitPool, () => {
    // What was asked for before a change says nothing of it, however late it comes.
    const due = this.#due
    return {
      ...mine,
      path: '/me/benefit-pools',
      beside: [rewardsOfMember, choices],
      complete: async (pools: readonly PoolAnswer[], ask) => {
        const whole = await withChoices(pools, ask, this.#learnt < due)
        this.#learnt = Math.max(this.#learnt, due)
        return whole
      },
    }
  })

  /** Those that are there now. */
  watchPools() {
    return this.#pools.watch().pipe(
      map((all) => {
        const now = new Date()
        return evaluate(BenefitPool, all, {
          filter: and(
            or(equalTo('status', 'A'), equalTo('status', 'P')),
            isNullOrLessThan('availableFrom', now),
            isNullOrGreaterThan('availableTo', now),
          ),
        })
      }),
    )
  }

  refreshPools() {
    return this.#pools.refresh()
  }

  choose({ benefitPoolId, ...request }: ChooseBenefitRequest) {
    const { rewardCode, benefitPoolCode, count } = request
    /** How much of it the member has. */
    const used = async () => {
      const pools = await firstValueFrom(this.#pools.watch())
      const benefit = pools
        .find((pool) => pool.benefitPoolId === benefitPoolId && (pool.benefitPoolCode ?? '') === benefitPoolCode)
        ?.benefits.find((one) => one.rewardCode === rewardCode)
      if (!benefit?.chosen) throw new NoDataError('Nobody knows what the member has chosen')
      return Math.max(benefit.limitUsed ?? 0, benefit.chosen.length)
    }
    return this.#change({
      name: `benefit ${benefitPoolId} ${benefitPoolCode} ${rewardCode}`,
      call: {
        method: 'POST',
        path: '/me/chosen-benefits',
        body: { ...request, ...(benefitPoolId !== null && { benefitPoolId }) },
      },
      before: used,
      isDone: async (before) => (await used()) > before,
      async repeated(before) {
        const now = await used()
        return now - before > count ? t('benefits.details.select.repeated', { count: now }) : null
      },
    })
  }

  /** Gives back what was chosen. */
  async cancel(benefitId: number) {
    await this.#change({
      name: `chosen benefit ${benefitId}`,
      call: { method: 'DELETE', path: path`/me/chosen-benefits/${benefitId}` },
      isDone: async () => {
        const pools = await firstValueFrom(this.#pools.watch())
        const chosen = pools.flatMap(({ benefits }) => benefits.flatMap((benefit) => benefit.chosen ?? []))
        return !chosen.some((one) => one.benefitId === benefitId)
      },
    })
  }

  #askAnew(how: 'refresh' | 'reread' = 'refresh') {
    this.#due++
    return this.#pools[how]()
  }

  /** Sends it, once; the pools tell whether it was done when its answer is lost. */
  #change<B>({ name, call, before, isDone, repeated }: BenefitChange<B>) {
    return spend<object, B>({
      name,
      // What another phone has chosen by now isn't taken for this choice.
      before: before && (() => this.#askAnew().then(before)),
      changes: [BenefitPool],
      send: async () => {
        await services.get(ApiClient).request({ ...mine, ...call })
        await this.#askAnew('reread')
        return {}
      },
      look: async (before: B) => {
        await this.#askAnew()
        return (await isDone(before)) ? {} : null
      },
      looksMeanwhile: true,
      repeated,
      reread: (done) =>
        Promise.all([
          services.get(PointsRefreshService).refreshAfterOperation(),
          services.get(CouponRepository).rereadCoupons(),
          // There the member looks himself.
          done ?? this.#askAnew('reread'),
        ]),
      unclear: t('benefits.details.unclear'),
    })
  }
}
