import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { guestOptions } from './guestSheets'
import { NavigationService } from './navigationService'

/** Whether a member asks. A guest reads `message`, with the ways in. */
export function checkMember(message?: string) {
  const { isAuthorized } = services.get(VyrAuthorizationService)
  if (!isAuthorized) services.get(NavigationService).showSheet(guestOptions, { message })
  return isAuthorized
}
