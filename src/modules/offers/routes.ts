import type { DatabaseQuery } from '../../core/database/query'
import { route } from '../../core/navigation/route'

export const offersList = route<{ query?: DatabaseQuery } | void>('offersList')
export const offerDetails = route<{ offerCode: string }>('offerDetails')

export const extMainMenuExternalOffers = route('extMainMenuExternalOffers')
export const extExternalOfferDetails = route<{ offerCode: string }>('extExternalOfferDetails')
export const extExternalOfferConsents = route<{ offerCode: string }>('extExternalOfferConsents')
