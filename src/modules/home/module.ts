import { type Module, page, sheetPage } from '../../core/module'
import { link } from '../../core/navigation/link'
import { toTab } from './mainMenuTabs'
import { readHome } from './readHome'
import {
  consents,
  getHelp,
  languageSelection,
  licenses,
  mainMenu,
  mainMenuHome,
  mainMenuMore,
  programSelection,
  settings,
} from './routes'

export const homeModule: Module = {
  name: 'home',
  pages: [
    page(mainMenu, async () => {
      const [{ MainMenuScreen }] = await Promise.all([import('./platformMainMenuScreen'), readHome()])
      return MainMenuScreen
    }),
    page(settings, async () => (await import('./settings/SettingsScreen')).SettingsScreen),
    page(licenses, async () => (await import('./settings/LicensesScreen')).LicensesScreen),
    page(consents, async () => (await import('./settings/ConsentsScreen')).ConsentsScreen),
    page(mainMenuMore, async () => (await import('./moreMenu/platformMoreMenuScreen')).MoreMenuScreen),
  ],
  sheets: [
    sheetPage(getHelp, async () => (await import('./getHelpSheet')).getHelpSheet),
    sheetPage(
      languageSelection,
      async () => (await import('./settings/languageSelectionSheet')).languageSelectionSheet,
    ),
    sheetPage(programSelection, async () => (await import('./programSelectionSheet')).programSelectionSheet),
  ],
  links: [
    link({ path: '/settings', opens: settings }),
    link({ path: '/consents', opens: consents }),
    link({ path: '/home', opens: mainMenuHome }),
  ],
  redirects: [toTab(mainMenuHome), toTab(mainMenuMore)],
}
