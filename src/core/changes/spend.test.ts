import { of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../database/database'
import { NetworkConnectivityService } from '../device/connectivity'
import { PreferencesService } from '../device/storage'
import { showErrorDialog } from '../dialogs/dialogs'
import {
  BadCertificateException,
  BadResponseException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  UnauthorizedException,
  UnclearOutcomeException,
} from '../errors'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { NothingSpentException, readAfterSpending, type Spending, spend } from './spend'
import { unansweredSpending } from './spendingNotes'

vi.mock('../dialogs/dialogs', () => ({ showErrorDialog: vi.fn() }))

const reread = vi.fn()
const write = vi.fn(async () => {})
let connected = true
let ended = 0
let names = 0
let preferences: Map<string, unknown>
const purchase = (more: Partial<Spending<string, number>> & Pick<Spending<string>, 'send'>) => ({
  name: `coffee ${names}`,
  changes: [class {} as never],
  reread,
  unclear: 'Sehen Sie erst nach.',
  ...more,
})
/** What comes of it within so many seconds. */
async function buy(more: Parameters<typeof purchase>[0], seconds = 70) {
  const outcome = spend(purchase(more)).catch((thrown: unknown) => thrown)
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  return outcome
}

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  names++
  connected = true
  preferences = new Map()
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
  services.lazy(VyrAuthorizationService, () => ({ ended }) as VyrAuthorizationService)
  services.lazy<unknown>(NetworkConnectivityService, () => ({ watchConnectivity: () => of(connected) }))
  services.lazy<unknown>(PreferencesService, () => ({
    get: async (key: string) => preferences.get(key) ?? null,
    set: async (key: string, value: unknown) => void preferences.set(key, value),
  }))
})
afterEach(() => {
  vi.useRealTimers()
})

const refusal = new BadResponseException('Not enough points', { details: { status: 400 } })
const lost = new NetworkTimeoutException('No answer')
const broken = new NoConnectionException('No connection')
const loggedOut = new UnauthorizedException('No session')
const untrusted = new BadCertificateException('Another certificate')
const cannotTell = async () => Promise.reject(lost)
const never = async () => Promise.reject(new NothingSpentException())
const unclear = expect.any(UnclearOutcomeException)
/** It is there so many seconds after the first look. */
const thereAfter = (seconds: number) => {
  let first = 0
  return async () => {
    first ||= Date.now()
    return Date.now() - first >= seconds * 1000 ? 'found' : null
  }
}

test.each([
  ['refused', refusal, undefined, refusal, 0],
  ['refused, as it was done before', refusal, thereAfter(0), 'found', 1],
  ['refused, and nobody can tell', refusal, cannotTell, refusal, 0],
  ['refused, as the session had ended before the tap', loggedOut, cannotTell, loggedOut, 0],
  ['lost: what he then looks at is fetched again, as it may be booked late', lost, undefined, unclear, 5],
  ['lost, and found', lost, thereAfter(0), 'found', 1],
  ['lost, and found half a minute later', lost, thereAfter(30), 'found', 1],
  ['broken off, and found half a minute later', broken, thereAfter(30), 'found', 1],
  ['lost, and not there after a minute: it may be booked after that', lost, thereAfter(90), unclear, 2],
  ['lost, and nobody can tell', lost, cannotTell, unclear, 2],
  ['lost, and surely never done', lost, never, lost, 0],
  ['never sent', untrusted, cannotTell, untrusted, 0],
])('an answer that is %s', async (_, error, look, outcome, rereads) => {
  expect(await buy({ send: () => Promise.reject(error), look })).toEqual(outcome)
  expect(reread).toHaveBeenCalledTimes(rereads)
})

test('with a slow line, what may be booked late isn’t asked for again before the last answers are there', async () => {
  reread.mockReturnValueOnce(new Promise((resolve) => setTimeout(resolve, 50_000)))
  await buy({ send: () => Promise.reject(lost) })
  expect(reread).toHaveBeenCalledTimes(3)
})

test.each([
  ['was booked late isn’t booked again', async () => 'found', 'found', 0],
  ['never came is sent anew', async () => null, 'bought', 1],
  ['nobody can tell of isn’t sent', cannotTell, unclear, 0],
])('with the next try, what %s: it compares with what there was before the first', async (_, found, outcome, sent) => {
  const before = vi.fn(async () => 5)
  await buy({ send: () => Promise.reject(lost), before, look: async () => null })
  const send = vi.fn(async () => 'bought')
  const look = vi.fn(found)
  expect(await buy({ send, before, look })).toEqual(outcome)
  expect(send).toHaveBeenCalledTimes(sent)
  expect(look).toHaveBeenCalledWith(5)
  expect(before).toHaveBeenCalledOnce()
})

test('an app that was killed waits as long for what was sent before it sends again', async () => {
  buy({ send: () => new Promise(() => {}), look: async () => null }, 0)
  await vi.advanceTimersByTimeAsync(10_000)
  ended++
  services.lazy(VyrAuthorizationService, () => ({ ended }) as VyrAuthorizationService)
  const send = vi.fn(async () => 'bought')
  expect(await buy({ send, look: thereAfter(20) })).toBe('found')
  expect(send).not.toHaveBeenCalled()
})

test.each([
  ['shows up in time', 10, 20, 'found'],
  ['doesn’t show up in time', 10, 90, unclear],
  ['hasn’t come for long', 100, 90, null],
])('after a kill, how it stands with a purchase that %s', async (_, killedFor, comesAfter, outcome) => {
  buy({ send: () => new Promise(() => {}), look: async () => null }, 0)
  await vi.advanceTimersByTimeAsync(killedFor * 1000)
  ended++
  services.lazy(VyrAuthorizationService, () => ({ ended }) as VyrAuthorizationService)
  const reading = { name: `coffee ${names}`, read: thereAfter(comesAfter), isDone: Boolean, unclear: 'Sehen Sie nach.' }
  const read = readAfterSpending(reading).catch((thrown: unknown) => thrown)
  await vi.advanceTimersByTimeAsync(70_000)
  expect(await read).toEqual(outcome)
})

test('a clock that was put back since makes nobody wait longer', async () => {
  await buy({ send: () => Promise.reject(lost), look: async () => null })
  vi.setSystemTime(Date.now() - 3_600_000)
  expect(await buy({ send: async () => 'bought', look: async () => null })).toBe('bought')
})

test('a clock that was ahead when it was sent doesn’t keep it open for as long', async () => {
  buy({ send: () => new Promise(() => {}), look: async () => null }, 0)
  await vi.advanceTimersByTimeAsync(10)
  ended++
  services.lazy(VyrAuthorizationService, () => ({ ended }) as VyrAuthorizationService)
  vi.setSystemTime(Date.now() - 30 * 3_600_000)
  const reading = { name: `coffee ${names}`, read: async () => null, isDone: Boolean, unclear: 'Sehen Sie nach.' }
  for (const outcome of [unclear, null]) {
    const read = readAfterSpending(reading).catch((thrown: unknown) => thrown)
    await vi.advanceTimersByTimeAsync(70_000)
    expect(await read).toEqual(outcome)
  }
})

test('what was done before isn’t done again, nor what may have been', async () => {
  const send = vi.fn(async () => 'bought')
  expect(await buy({ send, look: async () => 'found', looksFirst: true })).toBe('found')
  expect(await buy({ send, look: cannotTell, looksFirst: true })).toBe(lost)
  expect(send).not.toHaveBeenCalled()
  expect(await buy({ send, look: async () => null, looksFirst: true })).toBe('bought')
})

test('whoever waits for another window that buys the same gets that', async () => {
  const request = async (name: string, { ifAvailable }: LockOptions, action: LockGrantedCallback<unknown>) =>
    action(ifAvailable && name !== 'vyr_spending_notes' ? null : ({} as Lock))
  vi.stubGlobal('navigator', { locks: { request } })
  const send = vi.fn(async () => 'bought')
  expect(await buy({ send, look: async () => 'found' })).toBe('found')
  expect(send).not.toHaveBeenCalled()
  vi.unstubAllGlobals()
})

test('whose answer hangs doesn’t wait for it once it shows that it was done', async () => {
  const look = vi.fn().mockResolvedValueOnce(null).mockRejectedValueOnce(lost).mockResolvedValue('found')
  expect(await buy({ send: () => new Promise(() => {}), look, looksMeanwhile: true }, 15)).toBe('found')
})

test('a second tap gets the result of the first; the next purchase is a new one', async () => {
  const send = vi.fn(async () => 'bought')
  expect(await Promise.all([buy({ send }), buy({ send })])).toEqual(['bought', 'bought'])
  expect(send).toHaveBeenCalledOnce()
  await buy({ send })
  expect(send).toHaveBeenCalledTimes(2)
})

test('of all that was under way when the app ended, the next start tells once, or leads back; the next try looks first', async () => {
  const send = () => new Promise<string>(() => {})
  const look = async () => null
  const fuel = { look, leadsBack: true } as const
  // Of what has ended by then it can't tell that it is new.
  const unknown = async () => null as never
  const all = { tea: {}, cake: { look }, fuel, 'fuel, and nobody knew what was before': { ...fuel, before: unknown } }
  for (const [name, ways] of Object.entries(all)) {
    buy({ name, send, unclear: name, ...ways }, 0)
    await vi.advanceTimersByTimeAsync(10)
  }
  const { resume } = unansweredSpending(reread)
  await resume()
  await resume()
  const told = vi.mocked(showErrorDialog).mock.calls.map(([error]) => (error as Error).message)
  expect(told).toEqual(['tea', 'cake', 'fuel, and nobody knew what was before'])
  ended++
  services.lazy(VyrAuthorizationService, () => ({ ended }) as VyrAuthorizationService)
  expect(await buy({ name: 'cake', send, look: async () => 'found' })).toBe('found')
})

test('what a member has read when the answer was lost, no start says again', async () => {
  await buy({ send: () => Promise.reject(lost), look: async () => null })
  await unansweredSpending(reread).resume()
  expect(showErrorDialog).not.toHaveBeenCalled()
})

test.each([
  ['logs in meanwhile neither gets what the last member buys, nor reads of it', true, RequestCancelledException],
  ['bought it reads at the log-in that it may be booked', false, UnclearOutcomeException],
])('whoever %s', async (_, isAuthorized, outcome) => {
  let fail = (_: unknown) => {}
  const look = vi.fn(async () => 'found')
  const first = buy({ send: () => new Promise<string>((_, reject) => (fail = reject)), look }, 1)
  await vi.advanceTimersByTimeAsync(10)
  ended++
  preferences.clear()
  services.lazy(VyrAuthorizationService, () => ({ ended, isAuthorized }) as VyrAuthorizationService)
  expect(await buy({ send: async () => 'bought' })).toBe('bought')
  fail(lost)
  expect(await first).toBeInstanceOf(outcome)
  expect(look).not.toHaveBeenCalled()
})

test('without a network nothing is sent; with one, what will change is old before it goes out', async () => {
  const send = vi.fn(async () => expect(write).toHaveBeenCalledOnce() as unknown as string)
  connected = false
  expect(await buy({ send })).toBeInstanceOf(NoConnectionException)
  expect(send).not.toHaveBeenCalled()
  connected = true
  await buy({ send })
  expect(send).toHaveBeenCalledOnce()
})

test('a try that was never sent leaves the one before it open', async () => {
  await buy({ send: () => Promise.reject(lost), look: async () => null })
  await buy({ send: () => Promise.reject(untrusted), look: async () => null })
  const send = vi.fn(async () => 'bought')
  expect(await buy({ send, look: async () => 'found' })).toBe('found')
  expect(send).not.toHaveBeenCalled()
})
