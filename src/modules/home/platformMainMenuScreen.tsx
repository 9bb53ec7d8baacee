import { useEffect, useState } from 'react'
import { EMPTY } from 'rxjs'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { Icon } from '../../core/ui/pictures/Icon'
import { Ring } from '../../core/ui/Spinner'
import { StateView } from '../../core/ui/screens/StateView'
import { TapArea } from '../../core/ui/TapArea'
import { useFresh } from '../../core/ui/useWatched'
import { CustomerService } from '../customer/customerService'
import { tierCardStyle, tierColour } from '../customer/tiers/tierColour'
import { IdentifiersRepository } from '../identifiers/identifiersRepository'
import { homeScreen } from './HomeScreen'
import { mainMenuScreen } from './MainMenuScreen'
import styles from './MainMenuTabBar.module.css'
import { PlatformHeader } from './PlatformHeader'
import { refreshStatus } from './StatusHeader'
import { showCard } from './showCard'

type Tier = Parameters<typeof tierCardStyle>[0]

const watchCards = () =>
  services.get(VyrAuthorizationService).isAuthorized ? services.get(IdentifiersRepository).watchIdentifiers() : EMPTY

/** In the colour of the member's tier. */
function IdentifiersButton() {
  const isMember = services.get(VyrAuthorizationService).isAuthorized
  // Whoever first looks at his card at the till may have no network there.
  useFresh(watchCards)
  const [tier, setTier] = useState<Tier | undefined>(isMember ? undefined : null)
  useEffect(() => {
    if (!isMember) return
    const watching = services
      .get(CustomerService)
      .watchTier()
      .subscribe({ next: ({ current }) => setTier(current), error: () => setTier(null) })
    return () => watching.unsubscribe()
  }, [isMember])
  return (
    <TapArea
      name="identifiers_button"
      data-key="main_menu_screen_tier_indicator"
      className={`${styles.card} ${styles.square}`}
      style={tier ? { ...tierCardStyle(tier), background: tierColour(tier) } : undefined}
      aria-label={t('identifiers.list.title')}
      onClick={() => showCard(t('identifiers.list.guest'))}
    >
      {tier === undefined ? <Ring size={16} /> : <Icon name="core/menu_identifier" size={32} />}
    </TapArea>
  )
}

const home = homeScreen({
  Top: () => <PlatformHeader place="home" />,
  refresh: refreshStatus,
  Empty: () => <StateView picture="core/empty_large" message={t('core.common.empty')} />,
})

export const MainMenuScreen = mainMenuScreen({ home, card: IdentifiersButton })
