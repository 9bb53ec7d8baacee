import { type Module, page } from '../../../core/module'
import { redirect } from '../../../core/navigation/link'
import { couponsList } from '../../coupons/routes'
import { mainMenu, settings } from '../../home/routes'
import { mainMenuLocations, stationFinder } from '../../locations/routes'
import { lotteriesList } from '../../lotteries/routes'

export const extHomeModule: Module = {
  name: 'ext/home',
  pages: [page(settings, async () => (await import('./PermissionsScreen')).PermissionsScreen)],
  redirects: [
    redirect(couponsList, mainMenu, { initialTab: 1 }),
    redirect(lotteriesList, mainMenu, { initialTab: 3 }),
    redirect(mainMenuLocations, stationFinder),
  ],
}
