/** What a log-in returns. The names are those of the back end and of the keychain entry. */
export interface AuthorizationToken {
  access_token: string
  refresh_token: string
  token_type: string
}

export abstract class AuthorizationApi {
  abstract login(username: string, password: string): Promise<AuthorizationToken>
  abstract refresh(token: AuthorizationToken): Promise<AuthorizationToken>
}

export function readToken(json: unknown): AuthorizationToken {
  const { access_token, refresh_token, token_type } = (json ?? {}) as Record<string, unknown>
  if (typeof access_token !== 'string' || typeof refresh_token !== 'string') throw new TypeError('No token')
  return { access_token, refresh_token, token_type: typeof token_type === 'string' ? token_type : 'Bearer' }
}
