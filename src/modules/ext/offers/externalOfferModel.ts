import { NoDataError } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { ExternalOffer } from '../../offers/externalOffer'
import { ExternalOffersRepository } from '../../offers/externalOffersRepository'

/** One offer of the partner, for its details and its terms. */
export class ExternalOfferModel extends VyrScreenModel {
  offer: ExternalOffer | null = null
  readonly #code: string

  constructor({ offerCode }: { offerCode: string }) {
    super()
    this.#code = offerCode
  }

  override get analyticsItem() {
    return { type: 'External offer', value: this.#code }
  }

  override load() {
    this.watch(services.get(ExternalOffersRepository).watchOffer(this.#code), (offer) => {
      this.offer = offer
      this.error = offer ? null : new NoDataError('No offer')
    })
  }

  override refresh() {
    return services.get(ExternalOffersRepository).refreshOffers()
  }

  optIn() {
    return this.act(() => services.get(ExternalOffersRepository).optIn(this.offer!))
  }
}
