import { t } from '../../../core/translations/texts'
import { Icon } from '../../../core/ui/pictures/Icon'
import { TapArea } from '../../../core/ui/TapArea'
import { homeScreen } from '../../home/HomeScreen'
import { mainMenuScreen } from '../../home/MainMenuScreen'
import styles from '../../home/MainMenuTabBar.module.css'
import { MemberHeader } from '../../home/MemberHeader'
import { showCard } from '../../home/showCard'

const CardButton = () => (
  <TapArea name="refueling_button" className={styles.card} onClick={() => showCard(t('ext.refueling.guest.message'))}>
    <Icon name="ext/menu_card_icon" size={36} />
    {t('ext.refueling.main_menu.card')}
  </TapArea>
)

const home = homeScreen({ Head: () => <MemberHeader names="customer" />, asksForCard: true })

export const ExtMainMenuScreen = mainMenuScreen({ home, card: CardButton, needsMember: true })
