import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { type TextKey, t } from '../../../core/translations/texts'
import {
  CustomerNotConfirmedException,
  LoginRefusedException,
  PasswordExpiredException,
} from '../../authorization/errors'
import {
  extAuthorizationEmailNotConfirmed,
  extAuthorizationPassword,
  extAuthorizationPasswordExpired,
} from '../../authorization/routes'

interface Case {
  /** The member's address, if he gave it. */
  login?: string
  /** Stands over the reason. */
  title?: TextKey
}

/** Opens what helps a member who can't log in. False: this error is none of those. */
export function helpWithLogin(error: unknown, { login, title = 'ext.authorization.errors.title' }: Case = {}) {
  const navigation = services.get(NavigationService)
  if (login && error instanceof CustomerNotConfirmedException)
    navigation.pushNamed(extAuthorizationEmailNotConfirmed, { login })
  else if (login && error instanceof PasswordExpiredException) {
    // Typing it again would help nobody.
    navigation.popThrough(extAuthorizationPassword)
    navigation.showSheet(extAuthorizationPasswordExpired, { login })
  } else if (error instanceof LoginRefusedException) showErrorDialog(error, { title: t(title) })
  else return false
  return true
}
