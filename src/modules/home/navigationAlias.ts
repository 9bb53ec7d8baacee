import { CmsConfiguration } from '../../core/configuration'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'

/** Under which name the editors keep a menu for whoever uses the app now; null where they keep none. */
const aliasOf = (member: 'homeAlias' | 'moreMenuAlias', guest: 'homeGuestAlias' | 'moreMenuGuestAlias') => {
  const cms = services.get(CmsConfiguration)
  if (!cms.navigationsEnabled) return null
  return cms[services.get(VyrAuthorizationService).isAuthorized ? member : guest]
}

export const homeNavigationAlias = () => aliasOf('homeAlias', 'homeGuestAlias')
export const moreMenuNavigationAlias = () => aliasOf('moreMenuAlias', 'moreMenuGuestAlias')
