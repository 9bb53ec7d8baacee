import { Fragment, type ReactNode } from 'react'
import { t } from '../../core/translations/texts'
import { Icon } from '../../core/ui/pictures/Icon'
import { TapArea } from '../../core/ui/TapArea'
import type { MainMenuScreenModel } from './MainMenuScreen'
import styles from './MainMenuTabBar.module.css'
import { mainMenuTabs, selected } from './mainMenuTabs'
import { mainMenuMore } from './routes'

interface Props {
  model: MainMenuScreenModel
  /** Shows the loyalty card, in the middle of the tabs. */
  card: ReactNode
}

export const TabBar = ({ model, card }: Props) => (
  <nav className={styles.bar} data-key="main_menu_screen_bottom_nav" data-quick data-foot>
    {mainMenuTabs.map((tab, at) =>
      'icon' in tab ? (
        <TapArea
          key={tab.name}
          name={tab.name}
          aria-current={at === model.tab ? 'page' : undefined}
          onClick={() => model.selectTab(at)}
        >
          <span className={styles.icon}>
            <Icon name={at === model.tab ? selected(tab.icon) : tab.icon} size={28} />
            {tab.page === mainMenuMore && model.hasNews && <i />}
          </span>
          {t(tab.label)}
        </TapArea>
      ) : (
        <Fragment key="card">{card}</Fragment>
      ),
    )}
  </nav>
)
