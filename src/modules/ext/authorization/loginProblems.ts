import { showErrorDialog } from '../../../core/dialogs/dialogs'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import {
  AccountBlockedException,
  CustomerNotConfirmedException,
  PasswordExpiredException,
  WrongLoginOrPasswordException,
} from '../../authorization/errors'
import { extAuthorizationEmailNotConfirmed, extAuthorizationPasswordExpired } from '../../authorization/routes'

/** Opens what helps a member who can't log in. False: this error is none of those. */
export function helpWithLogin(error: unknown, login: string) {
  const navigation = services.get(NavigationService)
  if (error instanceof CustomerNotConfirmedException) navigation.pushNamed(extAuthorizationEmailNotConfirmed, { login })
  else if (error instanceof PasswordExpiredException) navigation.showSheet(extAuthorizationPasswordExpired, { login })
  else if (error instanceof WrongLoginOrPasswordException || error instanceof AccountBlockedException)
    showErrorDialog(error, t('ext.authorization.errors.title'))
  else return false
  return true
}
