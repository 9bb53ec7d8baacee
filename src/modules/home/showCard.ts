import { guestOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { identifiers } from '../identifiers/routes'

/** A guest has none yet: he reads `message` with the ways to get one. */
export function showCard(message: string) {
  const navigation = services.get(NavigationService)
  if (services.get(VyrAuthorizationService).isAuthorized) navigation.showSheet(identifiers)
  else navigation.showSheet(guestOptions, { message })
}
