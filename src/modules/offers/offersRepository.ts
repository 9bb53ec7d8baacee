import { firstValueFrom, map } from 'rxjs'
import { change } from '../../core/changes/change'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import { advertisedFirst, combine, type DatabaseQuery, evaluate } from '../../core/database/query'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { itemResource, listResource, type Source } from '../../core/network/resource'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { waitBriefly } from '../../core/waitBriefly'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { Offer } from './offer'

interface Answer {
  code: string
  ruleCode?: string | null
  surveyCode?: string | null
}
type Ask = (call: Call) => Promise<unknown>

const mine = { client: 'platform', member: true } as const
const progress: Call = {
  ...mine,
  path: '/me/progress-trackers',
  query: { isRecognitionProgress: 'false', isTransactionRuleProgress: 'true' },
}
const filledSurveys: Call = { ...mine, path: '/me/filled-surveys' }

/** The offers with how far the member has come, and whether he has filled their surveys. */
export async function withProgress(offers: readonly Answer[], ask: Ask) {
  const hasSurveys = offers.some(({ surveyCode }) => surveyCode)
  const [trackers, surveys] = (await Promise.all([
    waitBriefly(ask(progress)),
    hasSurveys ? waitBriefly(ask(filledSurveys)) : [],
  ])) as [readonly { transactionRuleCode?: string }[] | undefined, readonly { survey?: { code: string } }[] | undefined]
  const filled = surveys && new Set(surveys.map(({ survey }) => survey?.code))
  const complete = async (offer: Answer) => {
    const { code, ruleCode, surveyCode } = offer
    const known = trackers && filled ? null : await services.get(DatabaseService).getById(Offer, stringHash(code))
    const reached = trackers
      ? trackers.filter(({ transactionRuleCode }) => ruleCode && transactionRuleCode === ruleCode)
      : known?.ticks
    return {
      ...offer,
      ...(reached?.length && { progressTrackers: reached }),
      ...(surveyCode && { surveyFilled: filled ? filled.has(surveyCode) : known?.surveyFilled }),
    }
  }
  return Promise.all(offers.map(complete))
}

/** Members have offers of their own; guests see what is there for everybody. */
function source(query?: Record<string, string>): Source {
  return services.get(VyrAuthorizationService).isAuthorized
    ? { ...mine, path: '/me/my-offers', query, beside: [progress, filledSurveys], complete: withProgress }
    : { client: 'platform', path: '/offers', query }
}

export class OffersRepository {
  static readonly standard = () => new OffersRepository()

  readonly #offers = listResource(Offer, () => source())
  readonly #offer = itemResource(Offer, (code: string) => {
    const { complete, ...call } = source({ code })
    return {
      ...call,
      async complete(found: readonly Answer[], ask) {
        const offer = found.filter((one) => one.code === code).slice(0, 1)
        return (complete ? ((await complete(offer, ask)) as readonly Answer[]) : offer)[0]
      },
    }
  })

  /** The advertised ones first, unless the query has an order of its own. */
  watchOffers(query: DatabaseQuery<Offer> = {}) {
    const whole = combine(query, { sort: advertisedFirst })
    return this.#offers.watch().pipe(map((all) => evaluate(Offer, all, whole)))
  }

  async countOffers(query?: DatabaseQuery<Offer>) {
    return (await firstValueFrom(this.watchOffers(query))).length
  }

  watchOffer(code: string) {
    return this.#offer.watch(code)
  }

  refreshOffers() {
    return this.#offers.refresh()
  }

  refreshOffer(code: string) {
    return this.#offer.refresh(code)
  }

  async acceptAndRefresh(code: string) {
    await change({
      model: Offer,
      resource: this.#offer,
      key: code,
      send: () =>
        services.get(ApiClient).request({ ...mine, method: 'POST', path: '/me/accepted-offers', body: { code } }),
      known: { optedInDate: new Date() },
      isDone: ({ isActive }) => isActive,
    })
    services.get(PointsRefreshService).refreshAfterOperation()
  }
}
