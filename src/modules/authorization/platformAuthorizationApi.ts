import { ApiConfig } from '../../core/configuration'
import { services } from '../../core/services'
import {
  AuthorizationApi,
  type AuthorizationTokenDto,
  type LoginCredentials,
  programCode,
  readToken,
  type SocialLoginRequest,
} from './authorizationApi'

/** The platform takes forms, and wants the programme and the channel in them. */
export class PlatformAuthorizationApi extends AuthorizationApi {
  protected readonly client = 'platform'

  async login({ login, password }: LoginCredentials) {
    return readToken(await this.post('/login', form({ username: login, password })))
  }

  async loginWithSocial({ token, type, clientIdParameterCode }: SocialLoginRequest) {
    const body = form({ token, sso_channel: type, ...(clientIdParameterCode && { clientIdParameterCode }) })
    return readToken(await this.post('/login-with-social', body), type)
  }

  async refreshToken({ refresh_token, social_channel }: AuthorizationTokenDto) {
    return readToken(await this.post('/refresh-token', form({ refresh_token })), social_channel)
  }

  logOut({ refresh_token }: AuthorizationTokenDto) {
    return this.post('/revoke_token', form({ refresh_token }), { query: { logOutFromAllDevices: 'false' } })
  }
}

const form = (values: Record<string, string>) =>
  new URLSearchParams({ ...values, channel: services.get(ApiConfig).channelCode, program_code: programCode() })
