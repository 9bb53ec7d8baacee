import type { NavigationService } from '../../core/navigation/navigationService'
import type { FirebaseService } from './firebaseService'

/** Reports each page that comes to the top, also when another one has gone; sheets and dialogs don't count. */
export function reportScreenViews(navigation: NavigationService, outside: FirebaseService) {
  let shown: number | undefined
  return navigation.subscribe(() => {
    const page = navigation.open().findLast((layer) => 'route' in layer)
    if (!page || page.id === shown) return
    shown = page.id
    outside.logEvent('screen_view', { screen_name: page.route.name.split('_')[0]! }).catch(() => undefined)
  })
}
