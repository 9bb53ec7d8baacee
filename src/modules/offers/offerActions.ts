import { checkMember } from '../../core/navigation/checkMember'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { LocalAuthorizationService } from '../authorization/localAuthorization'
import { surveyFill } from '../surveys/routes'
import type { Offer } from './offer'
import { OffersRepository } from './offersRepository'

const navigation = () => services.get(NavigationService)

export async function acceptOffer({ code }: Offer, place: 'list' | 'details') {
  if (checkMember(t(`offers.${place}.guest.activate`)) && (await services.get(LocalAuthorizationService).confirm()))
    await services.get(OffersRepository).acceptAndRefresh(code)
}

export function fillSurvey({ code, surveyCode }: Offer, place: 'list' | 'details') {
  if (checkMember(t(`offers.${place}.guest.fill_survey`)))
    navigation().pushNamed(surveyFill, { surveyCode: surveyCode!, marketingOfferCode: code })
}
