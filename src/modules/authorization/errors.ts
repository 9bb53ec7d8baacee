import { ApiException, apiErrors } from '../../core/errors'
import { type TextKey, t } from '../../core/translations/texts'

/** What the member reads when the back end gives its reason by the code alone. */
const texts: Readonly<Record<string, TextKey>> = {
  USER_INVALID_LOGIN_OR_PASSWORD: 'authorization.errors.invalid_credentials',
  CUSTOMER_PASSWORD_EXPIRED: 'ext.cognito.errors.password_reset_required',
  CUSTOMER_BLOCKED_DUE_TO_WRONG_PASSWORD: 'ext.cognito.errors.account_temporarily_locked',
}

/** The back end knows the member, and doesn't let him in. */
export class LoginRefusedException extends ApiException {
  constructor(...[code, text, options]: ConstructorParameters<typeof ApiException>) {
    const own = texts[code]
    super(code, text || (own ? t(own) : null), options)
  }
}
export class WrongLoginOrPasswordException extends LoginRefusedException {}
export class PasswordExpiredException extends LoginRefusedException {}
export class AccountBlockedException extends LoginRefusedException {}
/** The member has never finished the registration, or not confirmed the address. */
export class CustomerNotConfirmedException extends ApiException {}

const kinds: readonly (readonly [code: string, kind: typeof ApiException])[] = [
  ['USER_INVALID_LOGIN_OR_PASSWORD', WrongLoginOrPasswordException],
  ['CUSTOMER_WRONG_LOGIN_OR_PASSWORD', WrongLoginOrPasswordException],
  ['CUSTOMER_PASSWORD_EXPIRED', PasswordExpiredException],
  ['CUSTOMER_BLOCKED_DUE_TO_WRONG_PASSWORD', AccountBlockedException],
  ['CUSTOMER_NOT_FOUND', CustomerNotConfirmedException],
  ['CUSTOMER_NOT_CONFIRMED', CustomerNotConfirmedException],
]
for (const [code, kind] of kinds) apiErrors.set(code, kind)
