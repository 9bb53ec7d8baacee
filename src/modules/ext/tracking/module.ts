import { type Module, page } from '../../../core/module'
import { tracking } from '../../tracking/routes'
import { ExtTrackingScreen } from './ExtTrackingScreen'

export const extTrackingModule: Module = {
  name: 'ext/tracking',
  // The first question on a new phone comes with the app: its many small files would cost more than its few kilobytes.
  pages: [page(tracking, async () => ExtTrackingScreen)],
}
