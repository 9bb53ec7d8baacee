import { distinctUntilChanged, map, of, switchMap } from 'rxjs'
import { and, evaluate, isNullOrGreaterThan, isNullOrLessThan } from '../../core/database/query'
import { LauncherService } from '../../core/device/launcher'
import { ApiClient } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { ExternalOffer } from './externalOffer'

type Choice = Pick<ExternalOffer, 'code' | 'treatmentCode' | 'optInType' | 'offerUrl'>

export class ExternalOffersRepository {
  readonly #offers = listResource(ExternalOffer, () => ({
    client: 'gateway',
    path: '/app-zurize/me/offers',
    member: true,
  }))

  /** Those that are valid now, the best first. They are for members with a card. */
  watchOffers() {
    return services
      .get(CustomerService)
      .watchCustomer()
      .pipe(
        map((customer) => !!customer?.identifierNumber),
        distinctUntilChanged(),
        switchMap((hasCard) => (hasCard ? this.#watchValid() : of([]))),
      )
  }

  #watchValid() {
    return this.#offers.watch().pipe(
      map((all) => {
        const now = new Date()
        return evaluate(ExternalOffer, all, {
          filter: and(isNullOrLessThan('startDate', now), isNullOrGreaterThan('endDate', now)),
          sort: [
            ['rank', 'asc'],
            ['description', 'asc'],
          ],
        })
      }),
    )
  }

  /** null: it is no longer offered. */
  watchOffer(offerCode: string) {
    return this.#offers.watch().pipe(map((all) => all.find(({ code }) => code === offerCode) ?? null))
  }

  refreshOffers() {
    return this.#offers.refresh()
  }

  /** What an offer's button does: takes it up with the partner, opens its page, or both. */
  async optIn({ code, treatmentCode, optInType, offerUrl }: Choice) {
    const takesUp = optInType === 'OPT-IN' || optInType === 'OPT-IN AND VISIT WEBSITE'
    const visits = optInType === 'VISIT WEBSITE' || optInType === 'OPT-IN AND VISIT WEBSITE'
    if (takesUp) {
      await services.get(ApiClient).request({
        client: 'gateway',
        method: 'POST',
        path: '/app-zurize/ActivateOffers/activate-offers',
        query: { offerNumbertreatmentCode: `${code}-${treatmentCode}` },
        member: true,
      })
      await this.#offers.reread()
    }
    if (visits && offerUrl && (await services.get(LauncherService).launchUrl(offerUrl, { tryDeepLinkFirst: false }))) {
      // What the member does there takes the partner a moment.
      await new Promise((resolve) => setTimeout(resolve, 3000))
      await this.#offers.reread()
    } else if (!takesUp) return
    services.get(CustomerService).rereadCustomer()
    services.get(PointsRepository).rereadBalance()
  }
}
