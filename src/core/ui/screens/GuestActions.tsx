import { authorizationOptions, registrationOptions } from '../../navigation/guestSheets'
import { NavigationService } from '../../navigation/navigationService'
import type { Sheet } from '../../navigation/route'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { Button } from '../Button'

/** The two ways in for a guest; `close` puts away what offers them. */
export function GuestActions({ close }: { close?: () => void }) {
  const open = (sheet: Sheet<void, void>) => {
    close?.()
    services.get(NavigationService).showSheet(sheet)
  }
  return (
    <>
      <Button name="register_button" onClick={() => open(registrationOptions)}>
        {t('core.guest.register')}
      </Button>
      <Button name="login_button" look="outlined" onClick={() => open(authorizationOptions)}>
        {t('core.guest.login')}
      </Button>
    </>
  )
}
