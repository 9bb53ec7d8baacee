import { authorizationOptions, registrationOptions } from '../../navigation/guestSheets'
import { NavigationService } from '../../navigation/navigationService'
import type { Sheet } from '../../navigation/route'
import { services } from '../../services'
import { t } from '../../translations/texts'
import { Button } from '../Button'

interface Props {
  texts?: 'core.guest' | 'ext.core.guest'
  /** Puts away what offers them. */
  close?: () => void
}

/** The two ways in for a guest. */
export function GuestActions({ texts = 'core.guest', close }: Props) {
  const open = (sheet: Sheet<void, void>) => {
    close?.()
    services.get(NavigationService).showSheet(sheet)
  }
  return (
    <>
      <Button name="register_button" onClick={() => open(registrationOptions)}>
        {t(`${texts}.register`)}
      </Button>
      <Button name="login_button" look="outlined" onClick={() => open(authorizationOptions)}>
        {t(`${texts}.login`)}
      </Button>
    </>
  )
}
