import { type Module, page } from '../../core/module'
import { AppTrackingService } from './appTrackingService'
import { tracking } from './routes'

export const trackingModule: Module = {
  name: 'tracking',
  services: (services) => services.lazy(AppTrackingService, () => new AppTrackingService()),
  pages: [page(tracking, async () => (await import('./platformTrackingScreen')).TrackingScreen)],
}
