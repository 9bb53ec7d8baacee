import { errorSheet, successSheet } from '../../../core/dialogs/routes'
import { type Module, page, sheetPage } from '../../../core/module'
import { redirect } from '../../../core/navigation/link'
import { couponsList } from '../../coupons/routes'
import { toTab } from '../../home/mainMenuTabs'
import { readHome } from '../../home/readHome'
import { mainMenu, mainMenuMore, settings } from '../../home/routes'
import { mainMenuLocations, stationFinder } from '../../locations/routes'
import { lotteriesList } from '../../lotteries/routes'
import { ExtMainMenuScreen } from './ExtMainMenuScreen'

const dialogs = () => import('../../../core/dialogs/views')

export const extHomeModule: Module = {
  name: 'ext/home',
  pages: [
    // Most starts are a member's: his first screen comes with the app.
    page(mainMenu, async () => {
      await readHome()
      return ExtMainMenuScreen
    }),
    page(mainMenuMore, async () => (await import('../../home/moreMenu/MoreMenuScreen')).ExtMoreMenuScreen),
    page(settings, async () => (await import('./PermissionsScreen')).PermissionsScreen),
  ],
  sheets: [
    // Their pictures stand still: no player has to come first.
    sheetPage(errorSheet, async () => (await dialogs()).errorSheetView),
    sheetPage(successSheet, async () => (await dialogs()).successSheetView),
  ],
  redirects: [toTab(couponsList), toTab(lotteriesList), redirect(mainMenuLocations, stationFinder)],
}
