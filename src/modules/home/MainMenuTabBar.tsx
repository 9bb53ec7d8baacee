import { guestOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Icon } from '../../core/ui/pictures/Icon'
import { TapArea } from '../../core/ui/TapArea'
import { identifiers } from '../identifiers/routes'
import type { MainMenuScreenModel } from './MainMenuScreen'
import styles from './MainMenuTabBar.module.css'
import { mainMenuTabs, selected } from './mainMenuTabs'
import { tabs } from './selectTab'

/** The tabs, with the button of the loyalty card in their middle. */
export const TabBar = ({ model }: { model: MainMenuScreenModel }) => (
  <nav className={styles.bar} data-quick data-foot>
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
            {at === tabs.more && model.hasNews && <i />}
          </span>
          {t(tab.label)}
        </TapArea>
      ) : (
        <CardButton key="card" />
      ),
    )}
  </nav>
)

function showCard() {
  const navigation = services.get(NavigationService)
  if (services.get(VyrAuthorizationService).isAuthorized) navigation.showSheet(identifiers)
  else navigation.showSheet(guestOptions, { message: t('ext.refueling.guest.message') })
}

const CardButton = () => (
  <TapArea name="refueling_button" className={styles.card} onClick={showCard}>
    <Icon name="ext/menu_card_icon" size={36} />
    {t('ext.refueling.main_menu.card')}
  </TapArea>
)
