import { ApiConfig, CmsConfiguration, PartnerGatewayConfig } from '../configuration'
import { AppInfoService } from '../device/appInfo'
import { DeviceInfoService } from '../device/deviceInfo'
import { services } from '../services'
import { OtpService, VyrAuthorizationService } from '../session'
import { locale } from '../translations/texts'
import type { Call } from './apiClient'

/** The headers that each back end asks for. The brand's edition adds its own. */
export class RequestHeadersService {
  #deviceId: Promise<string | undefined> | undefined

  async buildHeaders(call: Call): Promise<Record<string, string>> {
    if (call.client === 'cms') return cmsHeaders()
    if (call.client === 'maps') return androidIdentityHeaders()
    const { channelCode, programCode: program } = services.get(ApiConfig)
    const { token } = services.get(OtpService)
    const deviceId = await this.#readDeviceId()
    const authorization =
      call.authorization ?? (call.member && (await services.get(VyrAuthorizationService).authorizationHeader()))
    // A form names it among its fields.
    const isNamed = call.body instanceof URLSearchParams
    return {
      ...(program && !isNamed && { 'X-VYR-Program-Code': program }),
      'X-VYR-Channel': channelCode,
      'X-Client-Time': new Date().toISOString(),
      'Accept-Language': locale(),
      ...(token && { 'X-VYR-OTP-Token': token }),
      ...(deviceId && { 'X-VYR-Fingerprint': deviceId }),
      ...(authorization && { Authorization: authorization }),
      ...(call.client === 'gateway' && gatewayHeaders(call.path)),
    }
  }

  /** Asked once; after a failure, again with the next call. */
  #readDeviceId() {
    this.#deviceId ??= services
      .get(DeviceInfoService)
      .getDeviceInfo()
      .then(({ deviceId }) => deviceId)
    return this.#deviceId.catch(() => {
      this.#deviceId = undefined
      return undefined
    })
  }
}

function cmsHeaders() {
  const { apiKey, projectAlias, defaultProjectAlias } = services.get(CmsConfiguration)
  const project = projectAlias || defaultProjectAlias
  return { Authorization: apiKey, ...(project && { 'X-Project-Ref': project }) }
}

/** The maps' key works for the installed app alone. */
async function androidIdentityHeaders() {
  const { bundleId, buildSignature } = await services.get(AppInfoService).getAppInfo()
  return {
    'X-Android-Package': bundleId,
    ...(buildSignature && { 'X-Android-Cert': buildSignature }),
    'Accept-Language': locale(),
  }
}

const registrationCodes = ['/iamKey/otp-generation', '/iamKey/otp-verification']

function gatewayHeaders(path: string) {
  const key = services.get(PartnerGatewayConfig).apiKeys.find(([start]) => path.startsWith(start))
  return {
    ...(key && { 'x-api-key': key[1] }),
    ...(registrationCodes.includes(path) && { 'X-VYR-Presignup-id': services.get(OtpService).presignupId }),
  }
}
