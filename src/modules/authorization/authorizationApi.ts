import { ApiConfig } from '../../core/configuration'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'

/** What a log-in returns. The names are those of the back end and of the keychain entry. */
export interface AuthorizationTokenDto {
  access_token: string
  refresh_token: string
  token_type: string
  /** The letter of the social account; null after a password. */
  social_channel: string | null
}

export interface AuthorizationUserDto {
  id: number | null
  program_code: string | null
}

export interface LoginCredentials {
  login: string
  password: string
}

/** What a partner's login page returned, with what a friend's invitation gave along. */
export interface SocialLoginRequest {
  token: string
  type: string
  invitationToken?: string
  promoterIdentifierNo?: string
  /** Names the parameter with the app's id at the partner. */
  clientIdParameterCode?: string
}

/** The calls around a session. Most differ between the editions in their paths and bodies alone. */
export abstract class AuthorizationApi {
  abstract readonly client: 'platform' | 'gateway'

  abstract login(credentials: LoginCredentials): Promise<AuthorizationTokenDto>
  abstract loginWithSocial(request: SocialLoginRequest): Promise<AuthorizationTokenDto>
  /** The call that gives a new token for an old one: the app sends it, or the phone's own plugin does. */
  abstract renewal(refreshToken: string): Pick<Call, 'path' | 'body'>
  /** The session is over here in any case: nobody waits for the answer. */
  abstract logOut(token: AuthorizationTokenDto): Promise<unknown>

  async refreshToken({ refresh_token, social_channel }: AuthorizationTokenDto): Promise<AuthorizationTokenDto> {
    const { path, body } = this.renewal(refresh_token)
    return readToken(await this.post(path, body), social_channel)
  }

  /** Whose token this is. It needn't be the app's own yet. */
  async loadUser(token: AuthorizationTokenDto): Promise<AuthorizationUserDto> {
    const call: Call = {
      client: this.client,
      path: '/me',
      query: { fields: 'id' },
      authorization: authorizationOf(token),
    }
    const { id } = (await services.get(ApiClient).request(call)).data as { id?: unknown }
    return { id: Number(id) || null, program_code: services.get(ApiConfig).programCode }
  }

  protected async post(path: string, body: unknown, options: Pick<Call, 'authorization' | 'query'> = {}) {
    const call: Call = { client: this.client, method: 'POST', path, body, ...options }
    return (await services.get(ApiClient).request(call)).data
  }
}

export const authorizationOf = ({ token_type, access_token }: AuthorizationTokenDto) => `${token_type} ${access_token}`

export function readToken(json: unknown, socialChannel?: string | null): AuthorizationTokenDto {
  const { access_token, refresh_token, token_type, social_channel } = (json ?? {}) as Record<string, unknown>
  if (typeof access_token !== 'string' || typeof refresh_token !== 'string') throw new TypeError('No token')
  return {
    access_token,
    refresh_token,
    token_type: typeof token_type === 'string' ? token_type : 'Bearer',
    social_channel: socialChannel ?? (typeof social_channel === 'string' ? social_channel : null),
  }
}
