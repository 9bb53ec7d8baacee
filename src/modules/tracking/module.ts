import type { Module } from '../../core/module'
import { AppTrackingService } from './appTrackingService'

export const trackingModule: Module = {
  name: 'tracking',
  services: (services) => services.lazy(AppTrackingService, () => new AppTrackingService()),
}
