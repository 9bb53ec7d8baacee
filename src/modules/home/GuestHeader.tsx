import { authorizationOptions, registrationOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Logo } from '../../core/ui/Logo'
import styles from './GuestHeader.module.css'
import { Hero } from './Hero'

/** Scrolls away up to the two ways in, which stay. */
export function GuestHeader() {
  const navigation = services.get(NavigationService)
  return (
    <Hero className={styles.header}>
      <Logo />
      <h1>{t('ext.core.home.welcome')}</h1>
      <div className={styles.ways}>
        <button
          type="button"
          name="home_guest_register_button"
          onClick={() => navigation.showSheet(registrationOptions)}
        >
          {t('ext.core.guest.home.register')}
        </button>
        <button type="button" name="home_guest_login_button" onClick={() => navigation.showSheet(authorizationOptions)}>
          {t('ext.core.guest.home.login')}
        </button>
      </div>
    </Hero>
  )
}
