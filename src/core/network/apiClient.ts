import { GoogleMapsApiConfig } from '../configuration'
import { cmsLanguageIsoCode } from '../content/languages'
import type { ModelClass } from '../database/model'
import {
  ApiException,
  ApiNotFoundException,
  BadResponseException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  UnauthorizedException,
} from '../errors'
import { services } from '../services'
import { OtpService, VyrAuthorizationService } from '../session'
import { isJson, mapApiError, parseJson } from './answers'
import type { DownloadLimits } from './downloadLimits'
import { type Client, endpoint, gatewayPath } from './endpoints'
import { type Answer, exchange, isForm, type SentRequest } from './exchange'
import { measured, NetworkPerformanceService } from './metrics'
import { discreetPath } from './path'
import { RequestHeadersService } from './requestHeaders'
import { logAnswer, logFailure, logRequest } from './requestLog'

export type { Client } from './endpoints'

export interface Call {
  client: Client
  path: string
  method?: 'GET' | 'POST' | 'PATCH' | 'PUT' | 'DELETE'
  query?: Record<string, string>
  /** Sent as JSON; a form (URLSearchParams, FormData) goes as it is. */
  body?: unknown
  /** The member's own data: carries the session, which is refreshed once when it has expired. */
  member?: boolean
  /** false: one page is all that is wanted, however many the back end has. */
  paged?: boolean
  /** Whether the first page is all that is wanted, once that is here. */
  isEnough?: (first: ApiResponse) => Promise<boolean>
  /** Of a session that isn't the app's yet, or no longer. */
  authorization?: string
  signal?: AbortSignal
}

export interface ApiResponse {
  status: number
  data: unknown
  header(name: string): string | undefined
}

/** Of one list. */
export const mostPages = 21

const json: DownloadLimits = { maxBytes: 20 * 1024 * 1024 }

/** The one way to the back ends. */
export class ApiClient {
  /** A list comes whole, however many pages the back end makes of it. */
  async request(call: Call): Promise<ApiResponse> {
    const response = await this.#read(call)
    if (!Array.isArray(response.data) || !isPaged(call) || (await call.isEnough?.(response))) return response
    return this.#withNextPages(call, response, response.data)
  }

  async getList<T>(model: ModelClass<T>, call: Call): Promise<readonly T[]> {
    return readList(model, (await this.request(call)).data)
  }

  /** null: the back end has no such thing. */
  async getJson<T>(model: ModelClass<T>, call: Call): Promise<T | null> {
    try {
      return readItem(model, (await this.request(call)).data)
    } catch (error) {
      if (error instanceof ApiNotFoundException) return null
      throw error
    }
  }

  /** A picture or a document. */
  async download(call: Call, limits: DownloadLimits): Promise<Blob> {
    return (await this.fetchFile(call, limits)).file
  }

  /** The same with what the back end says about it. */
  async fetchFile(call: Call, limits: DownloadLimits): Promise<{ file: Blob; headers: Headers }> {
    const { headers, body } = await this.#send(call, limits)
    return { file: new Blob([body], { type: headers.get('content-type') ?? '' }), headers }
  }

  /** Where the total is known, the next pages are asked for together: each answer takes a while to come. */
  async #withNextPages(call: Call, first: ApiResponse, items: readonly unknown[]): Promise<ApiResponse> {
    const all = [...items]
    const size = items.length
    let latest = first
    for (let left = mostPages - 1; left > 0 && size && hasMore(latest, all.length); ) {
      const further = Math.ceil((totalOf(latest) - all.length) / size)
      const count = Math.min(further > 0 ? further : 1, 5, left)
      left -= count
      const starts = Array.from({ length: count }, (_, at) => all.length + at * size)
      const pages = await Promise.all(
        starts.map((at) => this.#read({ ...call, query: { ...call.query, firstResult: String(at) } })),
      )
      for (const page of pages) {
        latest = page
        if (!Array.isArray(page.data) || !page.data.length) return { ...latest, data: all }
        all.push(...page.data)
        // The next one was asked for as if this were full.
        if (page.data.length !== size) break
      }
    }
    return { ...latest, data: all }
  }

  async #read(call: Call): Promise<ApiResponse> {
    const { status, headers, body } = await this.#send(call, json)
    const details = { path: discreetPath(call.path), method: call.method ?? 'GET', status }
    if (body.length && !isJson(headers))
      throw new BadResponseException(`${headers.get('content-type')} instead of JSON`, { details })
    // A back end may answer an empty list with nothing at all, if it says so.
    const isEmptyList = status === 204 && details.method === 'GET'
    try {
      return { status, data: isEmptyList ? [] : parseJson(body), header: (name) => headers.get(name) ?? undefined }
    } catch (cause) {
      throw new BadResponseException('No JSON', { cause, details })
    }
  }

  /** Refreshes an expired session, and sends the call once more with the new one. */
  async #send(wanted: Call, limits: DownloadLimits): Promise<Answer> {
    const call = wanted.client === 'gateway' ? { ...wanted, path: gatewayPath(wanted.path) } : wanted
    const session = call.member ? services.get(VyrAuthorizationService) : undefined
    const ended = session?.ended
    // Else it would act for whoever came after him, or tell what isn't his.
    const checkMember = () => {
      if (session?.ended !== ended) throw new RequestCancelledException('The member has left meanwhile')
    }
    const headers = await services.get(RequestHeadersService).buildHeaders(call)
    try {
      const answer = await this.#sendTwice(call, headers, limits)
      checkMember()
      return answer
    } catch (error) {
      if (!session || !(error instanceof UnauthorizedException)) throw error
      // Another call may have refreshed it while this one was under way.
      if ((await session.authorizationHeader()) === (headers.Authorization ?? null)) await session.refreshToken()
      if (call.signal?.aborted) throw new RequestCancelledException('Cancelled')
      const renewed = await services.get(RequestHeadersService).buildHeaders(call)
      checkMember()
      const answer = await this.#sendOnce(call, renewed, limits, { isRenewed: true })
      checkMember()
      return answer
    }
  }

  /** Tries again after a moment what can be repeated and may then work. */
  async #sendTwice(call: Call, headers: Record<string, string>, limits: DownloadLimits) {
    try {
      return await this.#sendOnce(call, headers, limits)
    } catch (error) {
      if ('X-VYR-OTP-Token' in headers || !mayWorkNextTime(call, error)) throw error
      await new Promise((resolve) => setTimeout(resolve, 1000))
      return this.#sendOnce(call, headers, limits)
    }
  }

  async #sendOnce(call: Call, headers: Record<string, string>, limits: DownloadLimits, session?: { isRenewed: true }) {
    const { address, timeout, timeoutOfChange } = endpoint(call.client)
    const method = call.method ?? 'GET'
    const query = String(new URLSearchParams({ ...call.query, ...(await ownQuery(call.client)) }))
    const request: SentRequest = {
      address: `${address}${call.path}${query && `?${query}`}`,
      method,
      headers,
      body: await bodyOf(call),
      cache: isForAll(call) ? 'default' : 'no-store',
    }
    logRequest(request)
    const metric = services.find(NetworkPerformanceService)?.start(request)
    let answer: Answer
    try {
      answer = await exchange(request, {
        timeout,
        // A read comes again after a moment; a change gets one chance.
        firstTimeout: method === 'GET' ? timeout : timeoutOfChange,
        download: limits,
        signal: call.signal,
      })
    } catch (error) {
      logFailure(request, error as Error)
      metric?.stop()
      throw error
    }
    const good = isGood(answer.status, call.client)
    logAnswer(request, answer, good)
    metric?.stop(measured(answer))
    if (good) return answer
    throw mapApiError(answer, call, session)
  }
}

/** What a back end wants to have in each address. */
async function ownQuery(client: Client): Promise<Record<string, string>> {
  if (client === 'maps') return { key: services.get(GoogleMapsApiConfig).apiKey }
  // Content comes in the language of the app, once the editors' code for it is known.
  const language = client === 'cms' && (await cmsLanguageIsoCode())
  return language ? { language } : {}
}

/**
 * The editors' content, and pictures that anybody may see. The browser's own copy of any other answer would lie readable
 * on the disk, also after a log-out; what the app needs again, it keeps itself.
 */
const isForAll = ({ client, path }: Call) => client === 'cms' || path.startsWith('/files/')

const isGood = (status: number, client: Client) =>
  (status >= 200 && status < 300) || (client === 'cms' && status === 304)

export function readList<T>(model: ModelClass<T>, data: unknown): readonly T[] {
  if (!Array.isArray(data)) throw new BadResponseException(`No list of ${model.modelName}`)
  return data.map((item) => readItem(model, item))
}

export function readItem<T>(model: ModelClass<T>, data: unknown): T {
  try {
    return model.fromJson(data) as T
  } catch (cause) {
    throw new BadResponseException(`No ${model.modelName}`, { cause, reportable: true })
  }
}

// Whoever asks for so many wants no more.
const isPaged = ({ client, method = 'GET', query, paged = true }: Call) =>
  paged && client !== 'cms' && method === 'GET' && !query?.maxResults

/** The back end counts no further: there may be more than its total says. */
export const isLimited = ({ header }: ApiResponse) => header('X-Total-Count-Limited')?.toLowerCase() === 'true'

function hasMore(latest: ApiResponse, count: number) {
  if (isLimited(latest)) return true
  return count < totalOf(latest)
}

/** NaN: it doesn't say. */
export const totalOf = ({ header }: ApiResponse) => Number.parseInt(header('X-Total-Count') ?? '', 10)

const passingStatuses = new Set<number | undefined>([
  408, 429, 440, 460, 499, 500, 502, 503, 504, 520, 521, 522, 523, 524, 525, 527, 598, 599,
])

function mayWorkNextTime({ client, method = 'GET', signal }: Call, error: unknown) {
  if (signal?.aborted) return false
  if (client !== 'cms' && error instanceof ApiException && error.code === 'INVALID_RESOURCE_VERSION') return true
  if (method !== 'GET') return false
  if (error instanceof NetworkTimeoutException || error instanceof NoConnectionException) return true
  return error instanceof BadResponseException && passingStatuses.has(error.status)
}

const withToken = ['/iamToken', '/app-zurize', '/iamKey/changepassword']

/** The gateway wants the session in the body too where something changes. */
async function bodyOf({ client, path, method = 'GET', member, body }: Call) {
  if (client !== 'gateway' || method === 'GET' || isForm(body)) return body
  const { token, session } = services.get(OtpService)
  const authorization =
    member &&
    withToken.some((start) => path.startsWith(start)) &&
    (await services.get(VyrAuthorizationService).authorizationHeader())
  const added = {
    ...(authorization && { AccessToken: authorization.slice(authorization.indexOf(' ') + 1) }),
    ...(token && session && { Session: session }),
  }
  return Object.keys(added).length ? { ...added, ...(body as object | undefined) } : body
}
