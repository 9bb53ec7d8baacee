import { type Module, page } from '../../../core/module'
import { tracking } from '../../registration/routes'

export const extTrackingModule: Module = {
  name: 'ext/tracking',
  pages: [page(tracking, async () => (await import('./ExtTrackingScreen')).ExtTrackingScreen)],
}
