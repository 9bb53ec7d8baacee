import { checkMember } from '../../core/navigation/checkMember'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { identifiers } from '../identifiers/routes'

/** A guest has none yet: he reads `message` with the ways to get one. */
export function showCard(message: string) {
  if (checkMember(message)) services.get(NavigationService).showSheet(identifiers)
}
