import { defer, type Observable } from 'rxjs'
import { PreferencesService } from '../../core/device/storage'
import { services } from '../../core/services'

/** What the member allows the app to report. */
export interface TrackingConsents {
  analytics: boolean
  crashes: boolean
}

/** What he has chosen in an earlier run; no answer is a no. */
export const storedConsents: Observable<TrackingConsents> = defer(async () => {
  const preferences = services.get(PreferencesService)
  const allows = (key: 'TrackingAnalytics' | 'TrackingCrashes') =>
    preferences.get(key).then(
      (value) => value === true,
      () => false,
    )
  const [analytics, crashes] = await Promise.all([allows('TrackingAnalytics'), allows('TrackingCrashes')])
  return { analytics, crashes }
})
