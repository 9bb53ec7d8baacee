import { authorizationOptions, registrationOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Logo } from '../../core/ui/pictures/Logo'
import { TapArea } from '../../core/ui/TapArea'
import styles from './GuestHeader.module.css'
import { Hero } from './Hero'

/** Scrolls away up to the two ways in, which stay. */
export function GuestHeader({ place }: { place: 'home' | 'more' }) {
  const keys = place === 'home' ? 'home_guest' : 'more_menu_guest'
  const navigation = services.get(NavigationService)
  return (
    <div className={styles.header}>
      <Hero className={styles.ground}>
        <Logo onBlue />
        <h1>{t('ext.core.home.welcome')}</h1>
        <div className={styles.ways}>
          <TapArea
            name="register_button"
            data-key={`${keys}_register_button`}
            onClick={() => navigation.showSheet(registrationOptions)}
          >
            {t(`ext.core.guest.${place}.register`)}
          </TapArea>
          <TapArea
            name="login_button"
            data-key={`${keys}_login_button`}
            onClick={() => navigation.showSheet(authorizationOptions)}
          >
            {t(`ext.core.guest.${place}.login`)}
          </TapArea>
        </div>
      </Hero>
    </div>
  )
}
