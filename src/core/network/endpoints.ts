import {
  ApiConfig,
  CmsConfiguration,
  GoogleMapsApiConfig,
  type NetworkPinningConfiguration,
  PartnerGatewayConfig,
} from '../configuration'
import { keepPhoneCharacters } from '../device/phoneNumber'
import { services } from '../services'

/** `maps` is no back end of the programme: it hears nothing of the member. */
export type Client = 'platform' | 'cms' | 'gateway' | 'maps'

/** Which of the back ends knows the members: the platform, or the partner's gateway in its place. */
export class MembersBackEnd {
  static readonly standard = () => new MembersBackEnd('platform')

  readonly client: 'platform' | 'gateway'

  constructor(client: MembersBackEnd['client']) {
    this.client = client
  }

  /** A phone number as it takes it: the platform as it is typed, since it compares what is typed at the log-in with it. */
  phoneNumber(typed: string) {
    return this.client === 'platform' ? typed : keepPhoneCharacters(typed)
  }
}

/** Where a back end is, by which keys one knows it, and how long it may stay silent. */
export function endpoint(client: Client) {
  if (client === 'maps') {
    const config = services.get(GoogleMapsApiConfig)
    return { address: config.baseUrl, ...terms(config) }
  }
  if (client === 'gateway') {
    const config = services.get(PartnerGatewayConfig)
    return { address: joinPathWithOptionalId(config.baseUrl, config.basePath), ...terms(config) }
  }
  const config = client === 'cms' ? services.get(CmsConfiguration) : services.get(ApiConfig)
  return { address: joinPathWithOptionalId(config.baseUrl, config.apiPath), ...terms(config) }
}

const terms = (config: {
  pinning: NetworkPinningConfiguration
  connectTimeout: number
  sendTimeout: number
  receiveTimeout: number
}) => ({
  pinning: config.pinning,
  timeout: config.receiveTimeout,
  timeoutOfChange: config.connectTimeout + config.sendTimeout + config.receiveTimeout,
})

const joinPathWithOptionalId = (baseUrl: string, path: string) => (path ? `${baseUrl}/${path}` : baseUrl)

/** Where the gateway has a path: some families lie below another one. */
export function gatewayPath(path: string) {
  const moved = services.get(PartnerGatewayConfig).pathPrefixes.find(([start]) => path.startsWith(start))
  return moved ? moved[1] + path : path
}

/** Whether the platform is of this version, such as "5.12.0", or a newer one. */
export function isPlatformSince(version: string) {
  const current = services.get(ApiConfig).apiVersion.split('.').map(Number)
  for (const [at, part] of version.split('.').map(Number).entries()) {
    const difference = (current[at] ?? 0) - part
    if (difference) return difference > 0
  }
  return true
}
