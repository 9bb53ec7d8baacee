import { ApiConfig, CmsConfiguration, PartnerGatewayConfig } from '../configuration'
import { services } from '../services'

export type Client = 'platform' | 'cms' | 'gateway'

/** Where a back end is, and how long it may stay silent. */
export function endpoint(client: Client) {
  if (client === 'gateway') {
    const { baseUrl, basePath, receiveTimeout } = services.get(PartnerGatewayConfig)
    return { address: joinPathWithOptionalId(baseUrl, basePath), timeout: receiveTimeout }
  }
  const { baseUrl, apiPath, receiveTimeout } =
    client === 'cms' ? services.get(CmsConfiguration) : services.get(ApiConfig)
  return { address: joinPathWithOptionalId(baseUrl, apiPath), timeout: receiveTimeout }
}

const joinPathWithOptionalId = (baseUrl: string, path: string) => (path ? `${baseUrl}/${path}` : baseUrl)

/** Where the gateway has a path: some families lie below another one. */
export function gatewayPath(path: string) {
  const moved = services.get(PartnerGatewayConfig).pathPrefixes.find(([start]) => path.startsWith(start))
  return moved ? moved[1] + path : path
}
