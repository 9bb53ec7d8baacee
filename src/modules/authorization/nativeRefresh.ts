import { logger } from '../../core/device/logger'
import { MissingPluginException } from '../../core/device/phone'
import { TokenRefreshChannel } from '../../core/device/tokenRefreshChannel'
import { BadResponseException, NetworkException, NoConnectionException } from '../../core/errors'
import { endpoint } from '../../core/network/endpoints'
import { isForm } from '../../core/network/exchange'
import { RequestHeadersService } from '../../core/network/requestHeaders'
import { services } from '../../core/services'
import { AuthorizationApi, type AuthorizationTokenDto, readToken } from './authorizationApi'

const log = logger('VyrAuthorizationRefreshTokenService')

/** Renews the session through the phone's own plugin. undefined: there is none, and the app does it itself. */
export async function refreshTokenNative({ refresh_token, social_channel }: AuthorizationTokenDto) {
  const api = services.get(AuthorizationApi)
  const { client } = api
  const { path, body } = api.renewal(refresh_token)
  const { address, pinning } = endpoint(client)
  const { type, certificates, publicKeys } = pinning
  const headers = await services.get(RequestHeadersService).buildHeaders({ client, path, method: 'POST', body })
  const data = isForm(body) ? Object.fromEntries(body) : body
  log.info(`Native token refresh request: POST ${address}${path}, data ${Object.keys(data as object)}`)
  try {
    const result = await services.get(TokenRefreshChannel).refreshToken({
      serverUrl: new URL(address, location.href).href,
      path,
      method: 'POST',
      headers,
      data,
      socialChannel: social_channel,
      contentType: isForm(body) ? 'application/x-www-form-urlencoded' : 'application/json',
      pinningConfig: { type, pins: [...certificates, ...publicKeys], hosts: [] },
    })
    const { statusCode, error, errorDetails = null } = result
    log.info(`Native token refresh: status ${statusCode}, error ${error}, details ${JSON.stringify(errorDetails)}`)
    if (result.isSuccess) return readToken(result.body, social_channel)
    const details = { status: result.statusCode }
    const reason = result.error ?? 'Token refresh failed'
    throw result.statusCode > 0
      ? new BadResponseException(reason, { details })
      : new NoConnectionException(reason, { details })
  } catch (error) {
    if (error instanceof MissingPluginException) return undefined
    // A refusal and a missing network are no faults of the plugin.
    if (!(error instanceof NetworkException)) log.severe('Native token refresh error', error)
    throw error
  }
}
