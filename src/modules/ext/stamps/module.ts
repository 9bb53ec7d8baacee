import { type Module, page } from '../../../core/module'
import { stampDetails, stampsList } from '../../stamps/routes'

export const extStampsModule: Module = {
  name: 'ext/stamps',
  pages: [
    page(stampsList, async () => (await import('./screens')).ExtStampsScreen),
    page(stampDetails, async () => (await import('./screens')).ExtStampDetailsScreen),
  ],
}
