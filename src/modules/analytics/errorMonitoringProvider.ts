import { firstValueFrom, type Observable } from 'rxjs'
import { ErrorMonitoringSettings } from '../../core/configuration'
import { services } from '../../core/services'
import type { TrackingConsents } from '../tracking/appTrackingService'
import type { AnalyticsProvider } from './analyticsService'
import { errorReport } from './errorReport'

/** Takes errors alone, and only from members who allow crash reports. */
export const errorMonitoringProvider = (consents: Observable<TrackingConsents>): AnalyticsProvider => ({
  async logError(error) {
    const { enabled, address } = services.get(ErrorMonitoringSettings)
    if (!enabled || !(await firstValueFrom(consents)).crashes) return
    await fetch(address, { method: 'POST', body: JSON.stringify(errorReport(error)), keepalive: true })
  },
})
