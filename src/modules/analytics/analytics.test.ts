import { BehaviorSubject, NEVER } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { ErrorMonitoringSettings, FirebaseSettings } from '../../core/configuration'
import type { Measuring } from '../../core/device/measuring'
import { AppException } from '../../core/errors'
import { services } from '../../core/services'
import { VyrAnalyticsService } from './analyticsService'
import { errorMonitoringProvider } from './errorMonitoringProvider'
import { firebaseAnalyticsProvider } from './firebaseAnalyticsProvider'
import { FirebaseService } from './firebaseService'
import { FirebaseNetworkPerformance } from './networkPerformance'

/** The services outside, which take whatever reaches them. */
const received: string[] = []
const take =
  (kind: string) =>
  async (...content: unknown[]) =>
    void received.push(`${kind} ${JSON.stringify(content)}`)
const outside: Measuring = {
  setEnabled: async () => {},
  setUserId: take('user'),
  setUserProperty: take('property'),
  logEvent: take('event'),
  startTrace: take('start'),
  stopTrace: take('stop'),
  recordTrace: take('trace'),
  recordError: take('error'),
}

beforeEach(() => {
  received.length = 0
  services.lazy(
    FirebaseSettings,
    () => new FirebaseSettings({ analyticsLoggingEnabled: true, crashReportingEnabled: true }),
  )
})

async function useTheApp(service: FirebaseService) {
  const analytics = new VyrAnalyticsService([firebaseAnalyticsProvider(service)])
  await analytics.setUserId(100234)
  await analytics.setUserProperty('language', 'de')
  await analytics.logClick({ name: 'like_button' })
  await analytics.logError(new Error('Broken'))
  ;(await analytics.createTrace('app_startup')).stop()
  await new FirebaseNetworkPerformance(service).start({ address: '/b2c/me/coupons/1002391?a=b', method: 'GET' }).stop()
}
const kinds = () => [...new Set(received.map((line) => line.split(' ')[0]))].sort()

test('nothing leaves without consent, each kind leaves with its own, and nothing more once it is taken back', async () => {
  const consents = new BehaviorSubject({ analytics: false, crashes: false })
  const service = new FirebaseService(outside, consents)
  await useTheApp(service)
  expect(received).toEqual([])

  consents.next({ analytics: false, crashes: true })
  await expect.poll(() => received).toEqual(['user ["crashes","100234"]'])
  await useTheApp(service)
  expect(kinds()).toEqual(['error', 'user'])

  consents.next({ analytics: true, crashes: true })
  await expect.poll(() => received.at(-1)).toBe('property ["language","de"]')
  await useTheApp(service)
  expect(kinds()).toEqual(['error', 'event', 'property', 'start', 'stop', 'trace', 'user'])
  expect(received.join()).not.toContain('1002391')

  received.length = 0
  consents.next({ analytics: false, crashes: false })
  await useTheApp(service)
  expect(received).toEqual([])
})

test('what happens before the stored consents are read waits for them', async () => {
  const consents = new BehaviorSubject({ analytics: true, crashes: false })
  const early = useTheApp(new FirebaseService(outside, NEVER))
  await Promise.race([early, new Promise((resolve) => setTimeout(resolve))])
  expect(received).toEqual([])
  await useTheApp(new FirebaseService(outside, consents))
  expect(kinds()).toContain('event')
})

test('errors go to the monitoring as well, where a programme has one and the member allows it', async () => {
  const fetch = vi.fn()
  vi.stubGlobal('fetch', fetch)
  const consents = new BehaviorSubject({ analytics: true, crashes: true })
  const analytics = new VyrAnalyticsService([errorMonitoringProvider(consents)])
  services.lazy(ErrorMonitoringSettings, () => new ErrorMonitoringSettings())
  await analytics.logError(new Error('Broken'))
  services.lazy(ErrorMonitoringSettings, () => new ErrorMonitoringSettings({ enabled: true, address: '/errors' }))
  consents.next({ analytics: true, crashes: false })
  await analytics.logError(new Error('Broken'))
  expect(fetch).not.toHaveBeenCalled()
  consents.next({ analytics: false, crashes: true })
  await analytics.logError(new Error('Broken'))
  expect(fetch.mock.calls).toMatchObject([['/errors', { body: expect.stringContaining('Error: Broken') }]])
  vi.unstubAllGlobals()
})

test('reports keep to the names and lengths that the services outside accept', async () => {
  const logEvent = vi.fn()
  const analytics = new VyrAnalyticsService([firebaseAnalyticsProvider({ logEvent } as unknown as FirebaseService)])
  await analytics.logClick({ name: 'a'.repeat(101), item: { type: 'Coupon' }, screen: { screenName: 'couponsList' } })
  await analytics.logLogOut({ sessionExpired: true })
  await analytics.logLogin('credentials', null)
  await analytics.logEvent('products', { ['k'.repeat(41)]: [1, 2], date: new Date(0), none: null })
  expect(logEvent.mock.calls).toEqual([
    [
      'vyr_click',
      { vyr_click_name: 'a'.repeat(100), vyr_click_context_type: 'Coupon', vyr_screen_name: 'couponsList' },
    ],
    ['logout', { session_expired: 1 }],
    ['login', { method: 'credentials' }],
    ['products', { ['k'.repeat(40)]: '1, 2', date: '1970-01-01T00:00:00.000Z' }],
  ])
})

test('a provider that fails ends the round without a word to the caller; only reportable errors are reported', async () => {
  const logError = vi.fn()
  const failing = { logError: () => Promise.reject(new Error('Down')) }
  await new VyrAnalyticsService([failing, { logError }]).logError(new Error('Broken'))
  const analytics = new VyrAnalyticsService([{ logError }])
  await analytics.logError(new AppException('Expected'))
  expect(logError).not.toHaveBeenCalled()
  await analytics.logError(new AppException('Unexpected', { reportable: true }))
  expect(logError).toHaveBeenCalledOnce()
})
