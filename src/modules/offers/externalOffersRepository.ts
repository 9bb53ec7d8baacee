import { map } from 'rxjs'
import { and, evaluate, isNullOrGreaterThan, isNullOrLessThan } from '../../core/database/query'
import { listResource } from '../../core/network/resource'
import { ExternalOffer } from './externalOffer'

export class ExternalOffersRepository {
  readonly #offers = listResource(ExternalOffer, () => ({
    client: 'gateway',
    path: '/app-zurize/me/offers',
    member: true,
  }))

  /** Those that are valid now, the best first. */
  watchOffers() {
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

  refreshOffers() {
    return this.#offers.refresh()
  }
}
