import { logger } from '../../../core/device/logger'
import { AppException } from '../../../core/errors'
import type { Call } from '../../../core/network/apiClient'
import { RequestHeadersService } from '../../../core/network/requestHeaders'
import { services } from '../../../core/services'
import { ExtSessionTrackingService } from './sessionTracking'

const log = logger('ExtVovozidNetworkClientService')
const expected = [
  ['Device ID', 'X-VYR-Fingerprint'],
  ['Tracking ID', 'X-VYR-Tracking-Id'],
] as const

export class VovozidNetworkClientRequestError extends AppException {}

/** The brand's back ends follow a visit through all its calls. */
export class ExtRequestHeadersService extends RequestHeadersService {
  readonly #reported = new Set<string>()

  override async buildHeaders(call: Call) {
    const headers = await super.buildHeaders(call)
    if (call.client === 'cms' || call.client === 'maps') return headers
    const trackingId = await services.get(ExtSessionTrackingService).getTrackingId()
    if (trackingId) headers['X-VYR-Tracking-Id'] = trackingId
    const fingerprint = headers['X-VYR-Fingerprint']
    // The letter of the platform: Android.
    if (fingerprint) headers['X-VYR-Fingerprint'] = `A${fingerprint}`
    if (call.client === 'gateway') this.#reportMissing(call, headers)
    return headers
  }

  /** The gateway's own checks rest on these. Once a run is enough to know. */
  #reportMissing({ method = 'GET', path }: Call, headers: Readonly<Record<string, string>>) {
    for (const [name, header] of expected) {
      if (headers[header] || this.#reported.has(header)) continue
      this.#reported.add(header)
      const message = `${name} is missing in headers when calling ${method} ${path}`
      log.severe(message, new VovozidNetworkClientRequestError(message, { reportable: true }))
    }
  }
}
