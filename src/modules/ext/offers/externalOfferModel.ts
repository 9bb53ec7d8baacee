import { services } from '../../../core/services'
import { RecordScreenModel } from '../../../core/ui/screens/recordScreenModel'
import type { ExternalOffer } from '../../offers/externalOffer'
import { ExternalOffersRepository } from '../../offers/externalOffersRepository'

/** One offer of the partner, for its details and its terms. */
export class ExternalOfferModel extends RecordScreenModel<ExternalOffer, string> {
  constructor({ offerCode }: { offerCode: string }) {
    super({
      type: 'External offer',
      key: offerCode,
      watch: (code) => services.get(ExternalOffersRepository).watchOffer(code),
      refresh: () => services.get(ExternalOffersRepository).refreshOffers(),
    })
  }

  optIn() {
    return this.act(() => services.get(ExternalOffersRepository).optIn(this.record!))
  }
}
