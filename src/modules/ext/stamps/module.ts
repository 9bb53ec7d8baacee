import { type Module, page } from '../../../core/module'
import { stampDetails, stampsList } from '../../stamps/routes'

const screens = () => import('./screens')

export const extStampsModule: Module = {
  name: 'ext/stamps',
  pages: [
    page(stampsList, async () => (await screens()).ExtStampsScreen),
    page(stampDetails, async () => (await screens()).ExtStampDetailsScreen),
  ],
}
