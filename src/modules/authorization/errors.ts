import { ApiException, apiErrors } from '../../core/network/errors'

export class WrongLoginOrPasswordException extends ApiException {}
export class PasswordExpiredException extends ApiException {}
export class AccountBlockedException extends ApiException {}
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

const refusals = [WrongLoginOrPasswordException, AccountBlockedException, PasswordExpiredException]
/** The back end knows the member, and doesn't let him in. */
export const isRefusal = (error: unknown) => refusals.some((kind) => error instanceof kind)
