import ky, { HTTPError, type KyInstance, TimeoutError } from 'ky'
import { ApiConfig, CmsConfiguration, PartnerGatewayConfig } from '../configuration'
import type { ModelClass } from '../database/model'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { locale } from '../translations/texts'
import {
  ApiException,
  ApiNotFoundException,
  BadResponseException,
  NetworkException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  ServiceUnavailableException,
  UnauthorizedException,
} from './errors'
import { filePath } from './path'

export type Client = 'platform' | 'cms' | 'gateway'

export interface Call {
  client: Client
  path: string
  method?: 'GET' | 'POST' | 'PATCH' | 'PUT' | 'DELETE'
  query?: Record<string, string>
  body?: unknown
  /** The member's own data: carries the session, which is refreshed once when it has expired. */
  member?: boolean
  signal?: AbortSignal
}

export interface ApiResponse {
  status: number
  data: unknown
  header(name: string): string | undefined
}

/** The one way to the three back ends. */
export class ApiClient {
  readonly #clients = new Map<Client, KyInstance>()

  async request(call: Call): Promise<ApiResponse> {
    try {
      return await this.#send(call)
    } catch (error) {
      if (!call.member || !(error instanceof UnauthorizedException)) throw error
      await services.get(VyrAuthorizationService).refreshToken()
      return this.#send(call)
    }
  }

  async getList<T>(model: ModelClass<T>, call: Call): Promise<readonly T[]> {
    const { data } = await this.request(call)
    if (!Array.isArray(data)) throw new BadResponseException('No list', { details: { path: call.path } })
    return data.map((item) => model.fromJson(item) as T)
  }

  /** null: the back end has no such thing. */
  async getJson<T>(model: ModelClass<T>, call: Call): Promise<T | null> {
    try {
      return model.fromJson((await this.request(call)).data) as T
    } catch (error) {
      if (error instanceof ApiNotFoundException) return null
      throw error
    }
  }

  async #send({ client, path, method = 'GET', query, body, member, signal }: Call): Promise<ApiResponse> {
    try {
      const response = await this.#client(client)(path.slice(1), {
        method,
        searchParams: query,
        json: body,
        signal,
        headers: await headers(client, path, member),
      })
      return {
        status: response.status,
        data: await readJson(response),
        header: (name) => response.headers.get(name) ?? undefined,
      }
    } catch (cause) {
      throw await mapHttpClientError(cause, { path, method }, member)
    }
  }

  #client(client: Client) {
    let made = this.#clients.get(client)
    if (!made) {
      const { address, timeout } = endpoint(client)
      made = ky.create({
        prefixUrl: address,
        timeout,
        retry: { limit: 1, methods: ['get', 'head', 'options'], retryOnTimeout: true, delay: () => 1000 },
      })
      this.#clients.set(client, made)
    }
    return made
  }
}

function endpoint(client: Client) {
  if (client === 'gateway') {
    const { baseUrl, basePath, receiveTimeout } = services.get(PartnerGatewayConfig)
    return { address: joinPathWithOptionalId(baseUrl, basePath), timeout: receiveTimeout }
  }
  const { baseUrl, apiPath, receiveTimeout } =
    client === 'cms' ? services.get(CmsConfiguration) : services.get(ApiConfig)
  return { address: joinPathWithOptionalId(baseUrl, apiPath), timeout: receiveTimeout }
}

export const joinPathWithOptionalId = (baseUrl: string, path: string) => (path ? `${baseUrl}/${path}` : baseUrl)

/** Where the platform has a public file, such as a picture. */
export const fileAddress = (file: string) => endpoint('platform').address + filePath(file)

async function headers(client: Client, path: string, member = false) {
  if (client === 'cms') {
    const { apiKey, projectAlias, defaultProjectAlias } = services.get(CmsConfiguration)
    return { Authorization: apiKey, 'X-Project-Ref': projectAlias ?? defaultProjectAlias }
  }
  const { channelCode, currentProgramCode, defaultProgramCode } = services.get(ApiConfig)
  const key =
    client === 'gateway' && services.get(PartnerGatewayConfig).apiKeys.find(([start]) => path.startsWith(start))
  const authorization = member && (await services.get(VyrAuthorizationService).authorizationHeader())
  return {
    'X-VYR-Program-Code': currentProgramCode ?? defaultProgramCode,
    'X-VYR-Channel': channelCode,
    'X-Client-Time': new Date().toISOString(),
    'Accept-Language': locale(),
    ...(key && { 'x-api-key': key[1] }),
    ...(authorization && { Authorization: authorization }),
  }
}

async function readJson(response: Response) {
  if (response.status === 204) return null
  const type = response.headers.get('content-type')
  if (type && !type.includes('application/json')) throw new BadResponseException(`${type} instead of JSON`)
  const text = await response.text()
  return text ? JSON.parse(text) : null
}

async function mapHttpClientError(cause: unknown, details: Record<string, unknown>, member?: boolean) {
  const options = { cause, details }
  if (cause instanceof NetworkException) return cause
  if (cause instanceof TimeoutError) return new NetworkTimeoutException('No answer in time', options)
  if (cause instanceof SyntaxError) return new BadResponseException('No JSON', options)
  if (cause instanceof HTTPError)
    return mapApiError(cause.response, { cause, details: { ...details, status: cause.response.status } }, member)
  if (cause instanceof DOMException && cause.name === 'AbortError')
    return new RequestCancelledException('Cancelled', options)
  // fetch reports every failure to reach the server as a TypeError.
  if (cause instanceof TypeError) return new NoConnectionException('No connection', options)
  return new NetworkException('Request failed', options)
}

/** How the platform and the content management say that they have no such thing. */
const missing = new Set(['NOT_FOUND', 'Specified item does not exist!'])

async function mapApiError(
  response: Response,
  options: { cause: unknown; details: Record<string, unknown> },
  member?: boolean,
) {
  // Elsewhere a 401 names its own reason, such as a wrong password.
  if (response.status === 401 && member) return new UnauthorizedException('Not authorized', options)
  if (response.status === 503) return new ServiceUnavailableException('Service unavailable', options)
  const body = await readJson(response).catch(() => null)
  if (typeof body?.error !== 'string') return new BadResponseException(`Status ${response.status}`, options)
  const Kind = missing.has(body.error) ? ApiNotFoundException : ApiException
  return new Kind(body.error, typeof body.message === 'string' ? body.message : null, options)
}
