import { AnalyticsService } from '../../core/analytics'
import { ErrorMonitoringSettings } from '../../core/configuration'
import { Phone } from '../../core/device/phone'
import type { Module } from '../../core/module'
import { NetworkPerformanceService } from '../../core/network/metrics'
import { AppTrackingService } from '../tracking/appTrackingService'
import { VyrAnalyticsService } from './analyticsService'
import { errorMonitoringProvider } from './errorMonitoringProvider'
import { firebaseAnalyticsProvider } from './firebaseAnalyticsProvider'
import { FirebaseService } from './firebaseService'
import { FirebaseNetworkPerformance } from './networkPerformance'

export const analyticsModule: Module = {
  name: 'analytics',
  services(services) {
    services.lazy(ErrorMonitoringSettings, () => new ErrorMonitoringSettings())
    services.lazy(
      FirebaseService,
      () => new FirebaseService(services.get(Phone).measuring, services.get(AppTrackingService).consents),
    )
    services.lazy(
      AnalyticsService,
      () =>
        new VyrAnalyticsService([
          firebaseAnalyticsProvider(services.get(FirebaseService)),
          errorMonitoringProvider(services.get(AppTrackingService).consents),
        ]),
    )
    services.lazy(NetworkPerformanceService, () => new FirebaseNetworkPerformance(services.get(FirebaseService)))
  },
}
