import { Subject } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiConfig } from '../../core/configuration'
import { DeviceInfoService } from '../../core/device/deviceInfo'
import { AppLifecycle } from '../../core/device/lifecycle'
import { addLogOutput, setLogLevel } from '../../core/device/logger'
import type { LocalNotification, RemoteMessage, Tap } from '../../core/device/push'
import { NoConnectionException } from '../../core/errors'
import { DeepLinkReceiver } from '../../core/navigation/deepLinkReceiver'
import type { Target } from '../../core/navigation/link'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { MessagesRepository } from '../messages/messagesRepository'
import { NotificationsService } from './notificationsService'

const received = new Subject<RemoteMessage>()
const opened = new Subject<RemoteMessage>()
const taps = new Subject<Tap>()
const lifecycle = new Subject<'paused' | 'resumed'>()
const token = vi.fn()
const request = vi.fn()
const session = { isAuthorized: true }
let shown: LocalNotification[] = []
let targets: (readonly [string, unknown])[] = []

services.lazy<unknown>(AppLifecycle, () => ({ changes: lifecycle }))
services.lazy<unknown>(ApiClient, () => ({ request }))
services.lazy<unknown>(DeviceInfoService, () => ({ mobileSystemCode: async () => 'A' }))
services.lazy<unknown>(VyrAuthorizationService, () => session)
services.lazy<unknown>(MessagesRepository, () => ({ rereadMessages: () => undefined }))
services.lazy<unknown>(DeepLinkReceiver, () => ({
  openTarget: (target: Target | null) => target && targets.push([target.opens.name, target.args]),
}))
vi.stubGlobal('fetch', async (address: string) => {
  if (address.includes('missing')) return new Response('', { status: 404 })
  return new Response(address.includes('svg') ? '<svg/>' : '<!doctype html>', { headers: { 'content-type': '' } })
})

function start({ apiVersion = '5.14.0' } = {}) {
  services.lazy(ApiConfig, () => new ApiConfig({ apiVersion }))
  const push = { token, deleteToken: vi.fn(), tokens: new Subject<string>(), received, opened }
  const notifications = {
    taps,
    show: async (notification: LocalNotification) => void shown.push(notification),
    requestPermission: vi.fn(),
    setBadge: vi.fn(),
  }
  const service = new NotificationsService({ push, notifications })
  service.start()
  return service
}
const message = (data: RemoteMessage['data'], rest: Partial<RemoteMessage> = {}): RemoteMessage => ({
  title: null,
  body: null,
  clickAction: null,
  data,
  ...rest,
})

beforeEach(() => {
  for (const stream of [received, opened, taps, lifecycle]) for (const one of [...stream.observers]) one.complete?.()
  shown = []
  targets = []
  session.isAuthorized = true
  request.mockReset()
  token.mockReset()
})

test.each([
  ['MARKETING_OFFERS', '4711', 'offerDetails', { offerCode: '4711' }],
  ['SURVEYS', null, 'surveysList', undefined],
  ['COUPON_TYPES', '17', 'couponsList', undefined],
  ['LOCATIONS', '12', 'locationDetails', { locationId: 12, openExpanded: true }],
  ['rewards', '5', 'messageDetails', { messageId: 123 }],
  ['toString', '5', 'messageDetails', { messageId: 123 }],
])('a message about %s %s opens %s', async (action, id, opens, args) => {
  await start().handleInitialNotification()
  opened.next(message({ id: '123', click_action_custom: JSON.stringify({ action, id }) }))
  await expect.poll(() => targets).toEqual([[opens, args]])
})

test('a button opens what it stands for, not what the message is about', async () => {
  await start().handleInitialNotification()
  const data = {
    id: '123',
    click_action_custom: { action: 'SURVEYS', id: '17' },
    actions: [{ action: 'LOTTERIES', id: '8', title: 'Mitmachen' }],
  }
  for (const button of ['LOTTERIES', 'REWARDS', null]) taps.next({ button, payload: JSON.stringify(data) })
  await expect
    .poll(() => targets)
    .toEqual([
      ['lotteryDetails', { code: '8' }],
      ['mainMenuRewards', undefined],
      ['surveyFill', { surveyCode: '17' }],
    ])
})

test('what was tapped before the first page shows opens then, the last one alone, and for a member only', async () => {
  const service = start()
  for (const id of ['1', '2']) opened.next(message({ id }))
  await service.handleInitialNotification()
  expect(targets).toEqual([['messageDetails', { messageId: 2 }]])
  session.isAuthorized = false
  opened.next(message({ id: '3' }))
  await Promise.resolve()
  expect(targets).toHaveLength(1)
})

test.each([
  ['https://cms.example/a.svg', true],
  ['https://cms.example/missing.svg', false],
  ['https://cms.example/page', false],
  ['', false],
])('in the open app a message shows with its words as they are; with the picture "%s": %s', async (image_url, has) => {
  start()
  const actions = [{ action: 'SURVEYS', title: 'Mitmachen' }]
  received.next(message({ id: '7', image_url, actions }, { title: '20% Rabatt', body: 'Tanken & sparen' }))
  await expect.poll(() => shown).toHaveLength(1)
  expect(shown[0]).toMatchObject({
    id: 7,
    title: '20% Rabatt',
    body: 'Tanken & sparen',
    buttons: [{ id: 'SURVEYS', title: 'Mitmachen' }],
  })
  expect(!!shown[0]!.picture).toBe(has)
})

test.each([
  ['Caf%C3%A9+au+lait', 'Café au lait'],
  ['<p>Hallo&nbsp;<b>Welt</b></p>', 'Hallo  Welt'],
  ['Heute\r\n20% Rabatt', 'Heute 20% Rabatt'],
])('an older platform writes "%s" for "%s"', async (content, plain) => {
  start({ apiVersion: '5.13.0' })
  received.next(message({ id: 1, data: JSON.stringify({ id: 'x', title: content, content }) }))
  await expect.poll(() => shown).toMatchObject([{ id: 0, title: plain, body: plain }])
})

test.each([
  ['2147483647', 2147483647],
  ['2147483648', 0],
  ['x', 0],
])('message "%s" shows under a number that a phone can take', async (id, shownAs) => {
  start()
  received.next(message({ id }, { title: 'Hallo' }))
  await expect.poll(() => shown).toMatchObject([{ id: shownAs }])
})

test('in the background the phone shows messages itself', async () => {
  start()
  lifecycle.next('paused')
  received.next(message({ id: '1' }, { title: 'Gestern' }))
  lifecycle.next('resumed')
  received.next(message({ id: '2' }, { title: 'Heute' }))
  await expect.poll(() => shown.map(({ title }) => title)).toEqual(['Heute'])
})

test('the platform hears "no token" only when the push service says so, and no log holds one', async () => {
  const lines: string[] = []
  const stop = addLogOutput(({ text, error }) => lines.push(`${text} ${error}`))
  setLogLevel('fine')
  const service = start()
  token.mockRejectedValueOnce(new Error('Service not available'))
  await service.registerToken()
  expect(request).not.toHaveBeenCalled()
  token.mockResolvedValueOnce(null)
  await service.registerToken()
  token.mockResolvedValueOnce('secret-address')
  request.mockRejectedValueOnce(new NoConnectionException(''))
  await service.registerToken()
  // Known by now: the push service isn't asked again.
  await service.registerToken()
  expect(request.mock.calls.map(([{ body }]) => body.mobileId)).toEqual([null, 'secret-address', 'secret-address'])
  expect(lines.join()).not.toContain('secret-address')
  stop()
  setLogLevel('off')
})
