import { type ComponentType, createContext, memo, use, useContext, useState } from 'react'
import type { Subscription } from 'rxjs'
import { questionDialog } from '../../core/dialogs/routes'
import { quietMoment } from '../../core/files/quietMoment'
import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { textChanges } from '../../core/translations/texts'
import { Spinner } from '../../core/ui/Spinner'
import { IsShown } from '../../core/ui/screens/isShown'
import { LoadFailed } from '../../core/ui/screens/LoadFailed'
import { ScreenView } from '../../core/ui/screens/ScreenView'
import { defineScreen, type Screen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { useModel } from '../../core/ui/screens/useModel'
import { useChanges } from '../../core/ui/useChanges'
import { authorization } from '../authorization/routes'
import { couponBarcode, couponDetails } from '../coupons/routes'
import { CustomerService } from '../customer/customerService'
import { SelectTab } from '../menu/selectTab'
import { walkthrough } from '../walkthrough/routes'
import styles from './MainMenuScreen.module.css'
import { TabBar } from './MainMenuTabBar'
import { mainMenuTabs, tabOf } from './mainMenuTabs'
import type { MainMenuArguments } from './routes'

export class MainMenuScreenModel extends FreshScreenModel {
  tab: number
  /** Something waits behind the last tab. */
  hasNews = false
  readonly #needsMember: boolean
  #news: Subscription | undefined

  constructor({ initialTab }: MainMenuArguments = { initialTab: 0 }, needsMember = false) {
    super()
    this.#needsMember = needsMember
    this.tab = mainMenuTabs[initialTab] ? initialTab : 0
  }

  override load() {
    services.get(NavigationService).stepped({ initialTab: this.tab })
    if (this.#needsMember && services.get(VyrAuthorizationService).isAuthorized)
      this.watch(services.get(CustomerService).watchCustomer(), () => {})
    this.#watchNews()
    this.#prepareTabs()
    // The tabs have their own data to show meanwhile.
    this.busy = false
  }

  /** So that they open at the pump and at the till too, where the network ends, and the way out of the account as well. */
  async #prepareTabs() {
    await quietMoment()
    const tabs = mainMenuTabs.map(({ page }) => page)
    const others = [questionDialog, walkthrough, authorization, couponDetails, couponBarcode]
    await services.get(NavigationService).prepare(...tabs, ...others)
    performance.mark('prepared')
  }

  async #watchNews() {
    await quietMoment()
    const { watchWaiting } = await import('./moreMenu/moreMenuBadge')
    if (this.isDisposed) return
    this.#news?.unsubscribe()
    this.#news = watchWaiting().subscribe((waiting) => {
      this.hasNews = waiting > 0
      this.changed()
    })
  }

  /** The menu stays open for days. */
  override onReturned() {
    if (this.error) super.onReturned()
    else this.#watchNews()
  }

  override dispose() {
    super.dispose()
    this.#news?.unsubscribe()
  }

  /** The same function each time: who asks for it is not drawn anew with the menu. */
  readonly show = (page: Route<void>) => this.selectTab(tabOf(page).initialTab)

  selectTab(tab: number) {
    this.tab = tab
    this.changed()
    services.get(NavigationService).stepped({ initialTab: this.tab })
  }

  /** Back leads to the first tab, and only from there out of the app. */
  override mayLeave() {
    if (!this.isDeeper) return true
    this.selectTab(0)
    return false
  }

  override get isDeeper() {
    return this.tab !== 0
  }
}

/** Each page is made when its tab is first chosen, and stays as the member leaves it. */
function Tabs({ model }: { model: MainMenuScreenModel }) {
  const shown = useContext(IsShown)
  const [visited, setVisited] = useState([model.tab])
  if (!visited.includes(model.tab)) setVisited([...visited, model.tab])
  return (
    <SelectTab value={model.show}>
      <div className={styles.tab} data-key="main_menu_screen_indexed_stack">
        {visited.map((tab) => (
          <div key={tab} className={styles.tab} inert={tab !== model.tab}>
            <IsShown value={shown && tab === model.tab}>
              <Tab tab={tab} />
            </IsShown>
          </div>
        ))}
      </div>
    </SelectTab>
  )
}

interface Edition {
  /** The first tab comes with the menu: the first look waits for nothing. */
  home: Screen<void>
  /** Shows the loyalty card. */
  card: ComponentType
  /** No tab opens without the member's record. */
  needsMember?: true
}

const Home = createContext<Screen<void> | null>(null)

/** Fetches the code of a tab's page. */
class TabModel extends FreshScreenModel {
  readonly #page: Route<void>
  screen: Screen<never, never> | undefined

  constructor(tab: number, home: Screen<void> | null) {
    super()
    this.#page = mainMenuTabs[tab]!.page
    if (!tab) this.screen = (home ?? undefined) as unknown as typeof this.screen
  }

  override load() {
    if (!this.screen) return this.#fetch()
  }

  async #fetch() {
    this.screen = await services.get(NavigationService).screenOf(this.#page)
  }
}

/** It stays as it is while the menu around it changes. */
const Tab = memo(({ tab }: { tab: number }) => {
  const home = use(Home)
  const model = useModel(() => new TabModel(tab, home))
  useChanges(textChanges)
  if (model.error) return <LoadFailed model={model} of={mainMenuTabs[tab]!.page} />
  if (!model.screen) return <Spinner alone />
  return <ScreenView route={mainMenuTabs[tab]!.page} screen={model.screen} close={() => {}} canGoBack={false} />
})

export const mainMenuScreen = ({ home, card: Card, needsMember }: Edition) =>
  defineScreen<MainMenuScreenModel, MainMenuArguments | void>({
    model: (args) => new MainMenuScreenModel(args ?? undefined, needsMember),
    title: 'ext.core.main_menu.home',
    public: true,
    head: null,
    body: ({ model }) => (
      <Home value={home}>
        <Tabs model={model} />
      </Home>
    ),
    foot: ({ model }) => <TabBar model={model} card={<Card />} />,
  })
