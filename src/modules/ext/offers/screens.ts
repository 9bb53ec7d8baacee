// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { ExtExternalOfferConsentsScreen } from './ExtExternalOfferConsentsScreen'
export { ExternalOfferDetailsScreen } from './ExternalOfferDetailsScreen'
export { ExternalOffersScreen } from './ExternalOffersScreen'
