import { type Module, page } from '../../core/module'
import { tracking } from '../registration/routes'
import { AppTrackingService } from './appTrackingService'

export const trackingModule: Module = {
  name: 'tracking',
  services: (services) => services.lazy(AppTrackingService, () => new AppTrackingService()),
  pages: [page(tracking, async () => (await import('./platformTrackingScreen')).TrackingScreen)],
}
