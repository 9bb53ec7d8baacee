import type { NetworkPinningConfiguration } from '../configuration'
import { services } from '../services'
import { Phone } from './phone'

interface NativeRefreshRequest {
  serverUrl: string
  path: string
  method: 'POST'
  headers: Record<string, string>
  data: unknown
  socialChannel: string | null
  contentType: string
  pinningConfig: { type: NetworkPinningConfiguration['type']; pins: readonly string[]; hosts: readonly string[] }
}

interface NativeRefreshResult {
  statusCode: number
  body: unknown
  isSuccess: boolean
  error: string | null
  errorDetails?: unknown
}

const nothing = { statusCode: -1, body: null, isSuccess: false, error: 'Native plugin returned null result' }

/** Renews the session in native code, which can pin the server's certificate. Throws where the plugin is missing. */
export class TokenRefreshChannel {
  static readonly standard = () => new TokenRefreshChannel(services.get(Phone))

  readonly #phone: Pick<Phone, 'invoke'>
  constructor(phone: Pick<Phone, 'invoke'>) {
    this.#phone = phone
  }

  async refreshToken(request: NativeRefreshRequest): Promise<NativeRefreshResult> {
    const channel = 'com.quorvan.token_refresh.plugin'
    return (await this.#phone.invoke<NativeRefreshResult>(channel, 'refreshToken', request)) ?? nothing
  }
}
