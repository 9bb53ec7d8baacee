import { authorizationOptions, registrationOptions } from '../../core/navigation/guestSheets'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { BenefitsLink } from './BenefitsLink'
import styles from './GuestStatusHeader.module.css'
import { MenuHeader } from './MenuHeader'

/** Invites a guest in. It scrolls away up to the two ways. */
export function GuestStatusHeader({ place }: { place: 'home' | 'more' }) {
  const navigation = services.get(NavigationService)
  const ways = (
    <div className={styles.ways}>
      <Button
        name="register_button"
        data-key="register_button"
        onClick={() => navigation.showSheet(registrationOptions)}
      >
        {t(`core.guest.${place}.register`)}
      </Button>
      <Button
        look="outlined"
        name="login_button"
        data-key="login_button"
        onClick={() => navigation.showSheet(authorizationOptions)}
      >
        {t(`core.guest.${place}.login`)}
      </Button>
    </div>
  )
  return (
    <MenuHeader place={place} compact={ways} data-key={`${place}_screen_guest_header`}>
      <h1 className={styles.title}>{t(`core.guest.${place}.title`)}</h1>
      {ways}
      <BenefitsLink>{t(`core.guest.${place}.see_benefits`)}</BenefitsLink>
    </MenuHeader>
  )
}
