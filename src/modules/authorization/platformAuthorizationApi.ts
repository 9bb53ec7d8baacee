import { ApiConfig } from '../../core/configuration'
import { services } from '../../core/services'
import {
  AuthorizationApi,
  type AuthorizationTokenDto,
  type LoginCredentials,
  readToken,
  type SocialLoginRequest,
} from './authorizationApi'

/** The platform takes forms, and wants the programme and the channel in them; to end a session, the programme alone. */
export class PlatformAuthorizationApi extends AuthorizationApi {
  readonly client = 'platform'

  async login({ login, password }: LoginCredentials) {
    return readToken(await this.post('/login', form({ username: login, password })))
  }

  async loginWithSocial({ token, type, clientIdParameterCode }: SocialLoginRequest) {
    const body = form({ token, sso_channel: type, ...(clientIdParameterCode && { clientIdParameterCode }) })
    return readToken(await this.post('/login-with-social', body), type)
  }

  renewal(refresh_token: string) {
    return { path: '/refresh-token', body: form({ refresh_token }) }
  }

  logOut({ refresh_token }: AuthorizationTokenDto) {
    const body = form({ refresh_token })
    body.delete('channel')
    return this.post('/revoke_token', body, { query: { logOutFromAllDevices: 'false' } })
  }
}

const form = (values: Record<string, string>) => {
  const { channelCode: channel, programCode: program_code } = services.get(ApiConfig)
  // Until the member has chosen one there is none.
  return new URLSearchParams({ ...values, channel, ...(program_code && { program_code }) })
}
