import { guestOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { surveyFill } from '../surveys/routes'
import type { Offer } from './offer'
import { OffersRepository } from './offersRepository'

const navigation = () => services.get(NavigationService)
/** A guest is asked to log in instead. */
const isMember = (message: string) => {
  const { isAuthorized } = services.get(VyrAuthorizationService)
  if (!isAuthorized) navigation().showSheet(guestOptions, { message })
  return isAuthorized
}

export async function acceptOffer({ code }: Offer, place: 'list' | 'details') {
  if (isMember(t(`offers.${place}.guest.activate`)) && (await services.get(LocalAuthorizationService).confirm()))
    await services.get(OffersRepository).acceptAndRefresh(code)
}

export function fillSurvey({ code, surveyCode }: Offer, place: 'list' | 'details') {
  if (isMember(t(`offers.${place}.guest.fill_survey`)))
    navigation().pushNamed(surveyFill, { surveyCode: surveyCode!, marketingOfferCode: code })
}
