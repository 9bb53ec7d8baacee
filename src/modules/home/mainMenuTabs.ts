import { redirect } from '../../core/navigation/link'
import type { Route } from '../../core/navigation/route'
import type { TextKey } from '../../core/translations/texts'
import type { IconName } from '../../core/ui/pictures/Icon'
import { couponsList } from '../coupons/routes'
import { lotteriesList } from '../lotteries/routes'
import { extMainMenuTransactions } from '../transactions/routes'
import { mainMenu, mainMenuHome, mainMenuMore } from './routes'

interface Tab {
  page: Route<void>
  label: TextKey
  /** It has a `…_selected` beside it. */
  icon: { [Name in IconName]: `${Name}_selected` extends IconName ? Name : never }[IconName]
  /** Under this name analytics count its taps. */
  name: string
}

/** The pages of the main menu. The third has no entry in the bar: the card's button lies there. */
export const mainMenuTabs: readonly (Tab | { page: Route<void> })[] = [
  { page: mainMenuHome, label: 'ext.core.main_menu.home', icon: 'core/menu_home', name: 'main_menu_home_button' },
  {
    page: couponsList,
    label: 'ext.coupons.main_menu.coupons',
    icon: 'coupons/menu_coupons',
    name: 'main_menu_coupons_button',
  },
  { page: extMainMenuTransactions },
  {
    page: lotteriesList,
    label: 'ext.lotteries.main_menu.lotteries',
    icon: 'lotteries/menu_lotteries',
    name: 'main_menu_lotteries_button',
  },
  {
    page: mainMenuMore,
    label: 'ext.core.main_menu.more',
    icon: 'core/menu_more',
    name: 'main_menu_more_menu_button',
  },
]

export const selected = (icon: Tab['icon']): IconName => `${icon}_selected`

/** The arguments with which the main menu opens at a page. */
export const tabOf = (page: Route<void>) => ({ initialTab: mainMenuTabs.findIndex((tab) => tab.page === page) })

/** Whatever leads to this page leads to its tab. */
export const toTab = (page: Route<void>) => redirect(page, mainMenu, tabOf(page))
