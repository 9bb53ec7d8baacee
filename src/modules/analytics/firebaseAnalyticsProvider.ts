import type { AnalyticsClickEvent, AnalyticsItem, ScreenAnalyticsInfo } from '../../core/analytics'
import type { AnalyticsProvider } from './analyticsService'
import { errorReport } from './errorReport'
import type { FirebaseService } from './firebaseService'
import { toParameters } from './parameters'

/** What each report becomes outside. */
export function firebaseAnalyticsProvider(outside: FirebaseService): AnalyticsProvider {
  const send = (name: string, parameters: object = {}) => outside.logEvent(name, toParameters({ ...parameters }))
  return {
    logEvent: send,
    logClick: (click) => send('vyr_click', clickParameters(click)),
    routeDidPush: (screen) => send('vyr_screen_show', screenParameters(screen)),
    routeDidPop: (screen) => send('vyr_screen_hide', screenParameters(screen)),
    logLogin: (method, social_type) => send('login', { method, social_type }),
    logRegistration: (method, social_type) => send('sign_up', { method, social_type }),
    logLogOut: ({ sessionExpired }) => send('logout', { session_expired: sessionExpired }),
    setUserId: (id) => outside.setUserId(id === null ? null : String(id)),
    setUserProperty: (name, value) => outside.setUserProperty(name, value),
    logError: (error) => outside.recordError(errorReport(error)),
    createTrace: async (name) => {
      const started = outside.startTrace(name).catch(() => undefined)
      const stop = (error?: unknown) => {
        const attributes: Record<string, string> = error === undefined ? {} : { error: String(error).slice(0, 100) }
        started.then(() => outside.stopTrace(name, attributes)).catch(() => undefined)
      }
      return { stop }
    },
  }
}

const itemParameters = (about: 'click' | 'screen', item?: AnalyticsItem) => ({
  [`vyr_${about}_context_type`]: item?.type,
  [`vyr_${about}_context_value`]: item?.value,
})

const screenParameters = ({ screenName, item }: ScreenAnalyticsInfo) => ({
  vyr_screen_name: screenName,
  ...itemParameters('screen', item),
})

const clickParameters = ({ name, item, screen }: AnalyticsClickEvent) => ({
  vyr_click_name: name,
  ...itemParameters('click', item),
  ...(screen && screenParameters(screen)),
})
