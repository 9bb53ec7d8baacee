import { authorizationOptions, registrationOptions } from '../navigation/guestSheets'
import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { type TextKey, t } from '../translations/texts'
import { Button } from './Button'
import type { PictureName } from './Picture'
import { StateView } from './StateView'

/** Stands in place of what only members see. */
export function GuestView({
  text = 'core.guest.message',
  picture = 'core/empty_large',
}: {
  text?: TextKey
  picture?: PictureName
}) {
  const navigation = services.get(NavigationService)
  return (
    <StateView picture={picture} message={t(text)}>
      <Button name="register_button" onClick={() => navigation.showSheet(registrationOptions)}>
        {t('core.guest.register')}
      </Button>
      <Button name="login_button" look="outlined" onClick={() => navigation.showSheet(authorizationOptions)}>
        {t('core.guest.login')}
      </Button>
    </StateView>
  )
}
