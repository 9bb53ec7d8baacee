import type { DatabaseQuery } from '../../core/database/query'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { fitting, type SearchSource } from '../../core/ui/lists/searchSource'
import { OfferCard } from './OfferCard'
import type { Offer } from './offer'
import { OffersRepository } from './offersRepository'
import { offerDetails } from './routes'

export const offersSearch = (query?: DatabaseQuery): SearchSource<Offer> => ({
  key: 'OffersSearch',
  title: 'offers.list.search.title',
  search: (text) => services.get(OffersRepository).watchOffers(query).pipe(fitting(text)),
  refresh: () => services.get(OffersRepository).refreshOffers(),
  id: ({ code }) => code,
  label: ({ name }) => name ?? '',
  open: ({ code: offerCode }) => services.get(NavigationService).pushNamed(offerDetails, { offerCode }),
  card: (offer) => <OfferCard offer={offer} found />,
})
