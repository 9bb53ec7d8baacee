import { startWith } from 'rxjs'
import { AnalyticsService } from '../../core/analytics'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { locale, localeChanges } from '../../core/translations/texts'
import { FirebaseService } from './firebaseService'

/** What nobody reports by himself: pages, the language, and errors that nobody caught. */
export function startMeasuring() {
  const analytics = services.get(AnalyticsService)
  reportPages(services.get(NavigationService), services.get(FirebaseService))
  localeChanges.pipe(startWith(locale())).subscribe((language) => analytics.setUserProperty('language', language))
  addEventListener('error', ({ error }) => error && analytics.logError(error))
  addEventListener('unhandledrejection', ({ reason }) => reason && analytics.logError(reason))
  return analytics.createTrace('app_startup')
}

/** Each page that comes to the top, also when another one has gone; sheets and dialogs don't count. */
function reportPages(navigation: NavigationService, outside: FirebaseService) {
  let shown: number | undefined
  navigation.subscribe(() => {
    const page = navigation.layers().findLast((layer) => 'route' in layer)
    if (!page || page.id === shown) return
    shown = page.id
    outside.logEvent('screen_view', { screen_name: page.route.path }).catch(() => undefined)
  })
}
