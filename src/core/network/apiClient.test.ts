import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig, GoogleMapsApiConfig, PartnerGatewayConfig } from '../configuration'
import { text } from '../database/fields'
import { defineModel } from '../database/model'
import { AppInfoService } from '../device/appInfo'
import { DeviceInfoService } from '../device/deviceInfo'
import {
  ApiException,
  ApiValidationException,
  BadResponseException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  ServiceUnavailableException,
} from '../errors'
import { services } from '../services'
import { OtpService, VyrAuthorizationService } from '../session'
import { ApiClient, type Call } from './apiClient'
import { ImageRejection } from './downloadLimits'
import { RequestHeadersService } from './requestHeaders'

class Item extends defineModel('Item', () => ({ code: text({ required: true }) })) {}

type Answer = (request: IncomingMessage, response: ServerResponse) => void
const json = (status: number, body: unknown, headers = {}): Answer => {
  const sent = typeof body === 'string' ? body : JSON.stringify(body)
  return (_, response) => response.writeHead(status, { 'content-type': 'application/json', ...headers }).end(sent)
}

let answers: Answer[]
let asked: { url: string; headers: IncomingMessage['headers']; body: string }[]
// The last answer stays.
const server = createServer(async (request, response) => {
  let body = ''
  for await (const chunk of request) body += chunk
  asked.push({ url: request.url!, headers: request.headers, body })
  const answer = answers.length > 1 ? answers.shift()! : answers[0]!
  answer(request, response)
})
// Else it closes a line after five idle seconds. Where reading 10 MB took that long, the next call had gone out on it.
server.keepAliveTimeout = 0

// 10 MB take a busy machine a while.
vi.setConfig({ testTimeout: 30_000 })

const client = new ApiClient()
const allowed = (time: number) => ({ connectTimeout: time, sendTimeout: time, receiveTimeout: time })
const call: Call = { client: 'platform', path: '/items' }

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const baseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  services.lazy(ApiConfig, () => new ApiConfig({ baseUrl }))
  services.lazy(
    PartnerGatewayConfig,
    () => new PartnerGatewayConfig({ baseUrl, apiKeys: [['/me', 'key']], pathPrefixes: [['/pumps', '/me']] }),
  )
  services.lazy(GoogleMapsApiConfig, () => new GoogleMapsApiConfig({ baseUrl, apiKey: 'map key' }))
  services.lazy(RequestHeadersService, () => new RequestHeadersService())
  services.lazy(DeviceInfoService, () => ({ getDeviceInfo: async () => ({}) }) as DeviceInfoService)
  services.lazy(OtpService, () => new OtpService())
  services.lazy(
    VyrAuthorizationService,
    () => ({ authorizationHeader: async () => 'Bearer secret' }) as VyrAuthorizationService,
  )
})
beforeEach(() => {
  asked = []
  Object.assign(services.get(ApiConfig), allowed(10_000))
  services.get(OtpService).token = null
})
afterAll(() => {
  server.closeAllConnections()
  server.close()
})

const violations = [{ code: 'CONSTRAINT_NOT_BLANK', path: 'firstName', message: 'fehlt' }, { message: 'ohne Code' }]

test.each<[string, Answer, new (...args: never[]) => Error]>([
  ['garbage', json(200, '{"code":'), BadResponseException],
  ['an empty answer', json(200, ''), BadResponseException],
  [
    'a list in place of a record',
    json(200, Array(200_000).fill({ code: 'a text of some length, to make it 10 MB' })),
    BadResponseException,
  ],
  ['another kind of content', json(200, '<p>', { 'content-type': 'text/html' }), BadResponseException],
  ['silence', () => {}, NetworkTimeoutException],
  [
    'an answer that never ends',
    (_, response) => {
      const drip = setInterval(() => response.write(' '), 20)
      response.on('close', () => clearInterval(drip))
    },
    NetworkTimeoutException,
  ],
  ['another server to send it to', json(307, '', { location: '/elsewhere' }), BadResponseException],
  ['a cut line', (request) => request.socket.destroy(), NoConnectionException],
  ['maintenance', json(503, { error: 'MAINTENANCE' }), ServiceUnavailableException],
  ['a broken server', json(500, '<p>', { 'content-type': 'text/html' }), BadResponseException],
  ['a named error', json(403, { error: 'OTHER', message: 'Nein' }), ApiException],
  [
    'wrong fields',
    json(400, { error: 'VALIDATION_ERROR', message: 'Bitte prüfen', violations }),
    ApiValidationException,
  ],
])('%s gives an error of its own kind', async (_, answer, Kind) => {
  answers = [answer]
  if (Kind === NetworkTimeoutException) Object.assign(services.get(ApiConfig), allowed(100))
  const error = await client.getJson(Item, { ...call, method: 'POST' }).catch((caught) => caught)
  expect(error.constructor).toBe(Kind)
  if (error instanceof ApiValidationException) {
    expect(error.text).toBe('Bitte prüfen\nfirstName fehlt\nohne Code')
    expect(error.violations).toHaveLength(1)
  }
})

test('what the back end does not know is nothing', async () => {
  answers = [json(404, { error: 'NOT_FOUND' })]
  expect(await client.getJson(Item, call)).toBeNull()
})

test('no content is an empty list, and no record', async () => {
  answers = [(_, response) => response.writeHead(204).end()]
  expect(await client.getList(Item, call)).toEqual([])
  await expect(client.getJson(Item, call)).rejects.toThrow(BadResponseException)
  answers = [json(200, '')]
  await expect(client.getList(Item, call)).rejects.toThrow(BadResponseException)
})

test.each<[string, Partial<Call>, number, string, number]>([
  ['a read after a passing fault', {}, 502, 'X', 2],
  ['a read of what is forbidden', {}, 403, 'X', 1],
  ['a change after a passing fault', { method: 'POST' }, 502, 'X', 1],
  ['a change of an outdated version', { method: 'POST' }, 409, 'INVALID_RESOURCE_VERSION', 2],
])('%s is sent so often: %j, %i %s, %i', async (_, more, status, error, times) => {
  answers = [json(status, { error }), json(200, {})]
  await client.request({ ...call, ...more }).catch(() => undefined)
  expect(asked).toHaveLength(times)
})

test('a change may take longer than a read, which comes again: connecting and sending take their time too', async () => {
  Object.assign(services.get(ApiConfig), allowed(200))
  answers = [(request, response) => setTimeout(() => json(200, {})(request, response), 350)]
  await client.request({ ...call, method: 'POST' })
  await expect(client.request(call)).rejects.toThrow(NetworkTimeoutException)
  expect(asked).toHaveLength(3)
})

test('a call with a one-time code is never sent twice', async () => {
  services.get(OtpService).token = '482913'
  answers = [json(502, { error: 'X' })]
  await expect(client.request(call)).rejects.toThrow()
  expect(asked.map(({ headers }) => headers['x-vyr-otp-token'])).toEqual(['482913'])
})

const file =
  (size: number, headers: object): Answer =>
  (_, response) => {
    response.writeHead(200, { 'content-type': 'image/png', ...headers })
    // In two parts, so that the server doesn't name the length by itself.
    response.write(Buffer.alloc(size - 1))
    response.end('x')
  }

test.each<[string, Answer, string | number]>([
  ['as large as it may be', file(100, { 'content-type': 'image/png; charset=binary' }), 100],
  ['one byte more', file(101, {}), 'more than 100 bytes received'],
  ['that names its length', file(101, { 'content-length': 101 }), 'Content-Length 101, limit 100'],
  ['that is a web page', file(10, { 'content-type': 'text/html' }), 'Content-Type text/html'],
])('a picture %s', async (_, answer, result) => {
  answers = [answer]
  const limits = { maxBytes: 100, acceptedTypes: ['image/*'] }
  const loaded = await client.download({ ...call, path: '/files/a' }, limits).catch((error) => error)
  if (typeof result === 'number') return expect(loaded.size).toBe(result)
  expect(loaded).toBeInstanceOf(ImageRejection)
  expect(loaded.message).toContain(result)
})

const page = (count: number, headers: object) => json(200, Array(count).fill({ code: 'a' }), headers)

// How many items come from which start on, all in all, and the starts that are asked for, in groups that wait for nothing.
test.each<[string, object, Record<number, number>, number, number[][]]>([
  ['by their total', { 'X-Total-Count': '45' }, { 0: 20, 20: 20, 40: 5 }, 45, [[20, 40]]],
  ['after a short one', { 'X-Total-Count': '45' }, { 0: 20, 20: 10, 30: 15, 40: 5 }, 45, [[20, 40], [30]]],
  ['until one is empty', { 'X-Total-Count-Limited': 'TRUE' }, { 0: 20, 20: 3, 23: 0 }, 23, [[20], [23]]],
  ['not without a total', {}, { 0: 20, 20: 20 }, 20, []],
])('a list comes with all its pages: %s', async (_, headers, counts, total, further) => {
  const groups = [[0], ...further]
  const startOf = (url = '') => Number(new URL(url, 'http://a').searchParams.get('firstResult'))
  const codes = (from: number, count: number) => Array.from({ length: count }, (_, at) => ({ code: `${from + at}` }))
  answers = [
    async (request, response) => {
      const start = startOf(request.url)
      const group = groups.findIndex((starts) => starts.includes(start))
      await expect.poll(() => asked).toHaveLength(groups.slice(0, group + 1).flat().length)
      json(200, codes(start, counts[start]!), headers)(request, response)
    },
  ]
  const items = await client.getList(Item, { ...call, query: { status: 'A' } })
  expect(items.map(({ code }) => ({ code }))).toEqual(codes(0, total))
  expect(asked.map(({ url }) => startOf(url)).toSorted()).toEqual(groups.flat().toSorted())
})

test('a call ends when nobody wants it any more, between two pages too', async () => {
  const stop = new AbortController()
  answers = [page(1, { 'X-Total-Count': '2' }), () => stop.abort()]
  await expect(client.getList(Item, { ...call, signal: stop.signal })).rejects.toThrow(RequestCancelledException)
})

test('the gateway gets its key, and the session in what changes the account', async () => {
  answers = [json(200, {})]
  const change: Call = { client: 'gateway', method: 'PATCH', path: '/iamToken/me', member: true, body: { title: 'DR' } }
  await client.request(change)
  await client.request({ ...change, path: '/me' })
  await client.request({ client: 'gateway', path: '/pumps' })
  expect(JSON.parse(asked[0]!.body)).toEqual({ title: 'DR', AccessToken: 'secret' })
  expect(JSON.parse(asked[1]!.body)).toEqual({ title: 'DR' })
  expect(asked.map(({ headers }) => headers['x-api-key'])).toEqual([undefined, 'key', 'key'])
  expect(asked[2]!.url).toBe('/me/pumps')
})

test.each([
  ['is sent once more with the renewed session', 401, 0, ['Bearer old', 'Bearer new'], 'data'],
  ['never acts for the next member', 401, 1, ['Bearer old'], 'cancelled'],
  ['tells the next member nothing', 200, 1, ['Bearer old'], 'cancelled'],
  ['tells him nothing when it was sent once more either', 401, 2, ['Bearer old', 'Bearer new'], 'cancelled'],
])('a member’s call %s', async (_, status, leavesAt, sent, expected) => {
  const session = { ended: 0, header: 'Bearer old', authorizationHeader: async () => session.header }
  services.lazy(VyrAuthorizationService, () => session as unknown as VyrAuthorizationService)
  const answer = (status: number): Answer => {
    return (request, response) => {
      session.header = 'Bearer new'
      if (asked.length === leavesAt) session.ended++
      json(status, {})(request, response)
    }
  }
  answers = [answer(status), answer(200)]
  const result = await client.request({ ...call, method: 'POST', member: true }).then(
    () => 'data',
    (error) => (error instanceof RequestCancelledException ? 'cancelled' : error),
  )
  expect(result).toBe(expected)
  expect(asked.map(({ headers }) => headers.authorization)).toEqual(sent)
})

test('the maps learn which app asks, and nothing of the member', async () => {
  const app = { bundleId: 'example.ruvo.extras', buildSignature: '5A1F' }
  services.lazy(AppInfoService, () => ({ getAppInfo: async () => app }) as unknown as AppInfoService)
  services.get(OtpService).token = '482913'
  answers = [json(200, { status: 'OK' })]
  await client.request({
    client: 'maps',
    path: '/maps/api/distancematrix/json',
    query: { units: 'metric' },
    member: true,
  })
  const [{ url, headers }] = asked as [(typeof asked)[0]]
  expect(url).toBe('/maps/api/distancematrix/json?units=metric&key=map+key')
  expect(headers).toMatchObject({ 'x-android-package': 'example.ruvo.extras', 'x-android-cert': '5A1F' })
  expect(Object.keys(headers).filter((name) => /^x-vyr|authorization/.test(name))).toEqual([])
})
