import { CmsConfiguration } from '../../core/configuration'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { CmsNavigationsRepository } from '../cms/navigations'

/** Under which name the editors keep a menu for whoever uses the app now; null where they keep none. */
const aliasOf = (member: 'homeAlias' | 'moreMenuAlias', guest: 'homeGuestAlias' | 'moreMenuGuestAlias') => {
  const cms = services.get(CmsConfiguration)
  if (!cms.navigationsEnabled) return null
  return cms[services.get(VyrAuthorizationService).isAuthorized ? member : guest]
}

/** Whoever logs in next needn't wait to learn what there is on his home. */
export function askForMemberHome() {
  const { navigationsEnabled, homeAlias } = services.get(CmsConfiguration)
  if (!navigationsEnabled || !homeAlias || services.get(VyrAuthorizationService).isAuthorized) return
  services
    .get(CmsNavigationsRepository)
    .refreshNavigation(homeAlias)
    .catch(() => undefined)
}

export const homeNavigationAlias = () => aliasOf('homeAlias', 'homeGuestAlias')
export const moreMenuNavigationAlias = () => aliasOf('moreMenuAlias', 'moreMenuGuestAlias')
