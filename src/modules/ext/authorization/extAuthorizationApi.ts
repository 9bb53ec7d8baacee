import {
  AuthorizationApi,
  type AuthorizationTokenDto,
  authorizationOf,
  type LoginCredentials,
  readToken,
  type SocialLoginRequest,
} from '../../authorization/authorizationApi'
import type { ConfirmSignupLinkArguments, ResetPasswordLinkArguments } from '../../authorization/routes'

/** The brand's members log in at the partner gateway. */
export class ExtAuthorizationApi extends AuthorizationApi {
  readonly client = 'gateway'

  /** Refuses an address without a member, and one whose member can't log in yet. */
  checkLogin(username: string) {
    return this.post('/iamKey/login-check', { username })
  }

  async login({ login, password }: LoginCredentials) {
    return readToken(await this.post('/iamKey/login', { username: login, password }))
  }

  async loginWithSocial({ token, type, invitationToken, promoterIdentifierNo }: SocialLoginRequest) {
    const body = { socialCode: token, sso_channel: type, invitationToken, promoterIdentifierNo }
    return readToken(await this.post('/iamKey/login-with-social', body), type)
  }

  renewal(refresh_token: string) {
    return { path: '/iamKey/refresh-token', body: { refresh_token } }
  }

  logOut(token: AuthorizationTokenDto) {
    return this.post(
      '/iamToken/log-out',
      { AccessToken: token.access_token },
      { authorization: authorizationOf(token) },
    )
  }

  /** Sends a mail with a link to set a new password. */
  requestPasswordReset(email: string) {
    return this.post('/iamKey/password-reset', { email })
  }

  setNewPasswordWithCode(newPassword: string, { code, username, isMigrated }: ResetPasswordLinkArguments) {
    const body = { confirmationCode: code, username, newPassword, confirmPassword: newPassword, migration: isMigrated }
    return this.post('/iamKey/password-change', body)
  }

  confirmEnrollment({ code, username }: ConfirmSignupLinkArguments) {
    return this.post('/iamKey/confirm-enrollment', { MFAcode: code, username })
  }

  /** Sends the mail that confirms the address once more. */
  reconfirmEnrollment(username: string) {
    return this.post('/iamKey/reconfirm-enrollment', { username })
  }
}
