import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { CarouselSection } from '../menu/CarouselSection'
import { defineSection } from '../menu/homeSection'
import { ExternalOfferCard } from './ExternalOfferCard'
import type { ExternalOffer } from './externalOffer'
import { ExternalOffersRepository } from './externalOffersRepository'
import { extMainMenuExternalOffers } from './routes'

/** What the partner offers to members with a card. */
export const externalOffersSection = defineSection<readonly ExternalOffer[]>({
  // The member reads their titles.
  watch: () => services.get(ExternalOffersRepository).watchOffers('offerMsg2'),
  refresh: () => [services.get(ExternalOffersRepository).refreshOffers()],
  body: ({ data: offers }) =>
    offers.length ? (
      <CarouselSection
        texts="ext.offers.external.home"
        items={offers.slice(0, 10)}
        id={({ code }) => code}
        showAll={
          offers.length > 1 ? () => services.get(NavigationService).pushNamed(extMainMenuExternalOffers) : undefined
        }
        name="see_all_external_offers_button"
        showAllKey="home_external_offers_see_all_button"
      >
        {(offer) => <ExternalOfferCard offer={offer} place="home" />}
      </CarouselSection>
    ) : null,
})
