import { of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../database/database'
import { NetworkConnectivityService } from '../device/connectivity'
import {
  BadResponseException,
  NetworkTimeoutException,
  NoConnectionException,
  RequestCancelledException,
  UnclearOutcomeException,
} from '../errors'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { type Spending, spend } from './spend'

const reread = vi.fn()
const write = vi.fn(async () => {})
let connected = true
let ended = 0
const buy = (more: Partial<Spending<string>> & Pick<Spending<string>, 'send'>) =>
  spend({ name: 'coffee', changes: [], reread, unclear: 'Sehen Sie erst nach.', ...more })

beforeEach(() => {
  vi.clearAllMocks()
  connected = true
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
  services.lazy(VyrAuthorizationService, () => ({ ended }) as VyrAuthorizationService)
  services.lazy<unknown>(NetworkConnectivityService, () => ({ watchConnectivity: () => of(connected) }))
})

const refusal = new BadResponseException('Not enough points', { details: { status: 400 } })
const lost = new NetworkTimeoutException('No answer')
const cannotTell = async () => Promise.reject(lost)

test.each([
  ['refused', refusal, undefined, refusal, 0],
  ['refused, as it was done before', refusal, async () => 'found', 'found', 1],
  ['lost', lost, undefined, expect.any(UnclearOutcomeException), 1],
  ['lost, and found', lost, async () => 'found', 'found', 1],
  ['lost, and surely not done', lost, async () => null, lost, 0],
  ['lost, and nobody can tell', lost, cannotTell, expect.any(UnclearOutcomeException), 1],
  ['refused, and nobody can tell', refusal, cannotTell, refusal, 0],
])('an answer that is %s', async (_, error, look, outcome, rereads) => {
  const send = () => Promise.reject(error)
  expect(await buy({ send, look }).catch((thrown) => thrown)).toEqual(outcome)
  expect(reread).toHaveBeenCalledTimes(rereads)
})

test('what was done before isn’t done again, nor what may have been', async () => {
  const send = vi.fn(async () => 'bought')
  expect(await buy({ send, look: async () => 'found', looksFirst: true })).toBe('found')
  await expect(buy({ send, look: cannotTell, looksFirst: true })).rejects.toBe(lost)
  expect(send).not.toHaveBeenCalled()
  expect(await buy({ send, look: async () => null, looksFirst: true })).toBe('bought')
})

test('whose answer hangs doesn’t wait for it once it shows that it was done', async () => {
  vi.useFakeTimers()
  const look = vi.fn().mockResolvedValueOnce(null).mockRejectedValueOnce(lost).mockResolvedValue('found')
  const bought = buy({ send: () => new Promise(() => {}), look, looksMeanwhile: true })
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  expect(await bought).toBe('found')
})

test('a second tap gets the result of the first; the next purchase is a new one', async () => {
  const send = vi.fn(async () => 'bought')
  expect(await Promise.all([buy({ send }), buy({ send })])).toEqual(['bought', 'bought'])
  expect(send).toHaveBeenCalledOnce()
  await buy({ send })
  expect(send).toHaveBeenCalledTimes(2)
})

test.each([
  ['logs in meanwhile neither gets what the last member buys, nor reads of it', true, RequestCancelledException],
  ['bought it reads at the log-in that it may be booked', false, UnclearOutcomeException],
])('whoever %s', async (_, isAuthorized, outcome) => {
  let fail = (_: unknown) => {}
  const look = vi.fn(async () => 'found')
  const first = buy({ send: () => new Promise<string>((_, reject) => (fail = reject)), look })
  await vi.waitFor(() => expect(write).toHaveBeenCalled())
  ended++
  services.lazy(VyrAuthorizationService, () => ({ ended, isAuthorized }) as VyrAuthorizationService)
  expect(await buy({ send: async () => 'bought' })).toBe('bought')
  fail(lost)
  await expect(first).rejects.toThrow(outcome)
  expect(look).not.toHaveBeenCalled()
})

test('without a network nothing is sent; with one, what will change is old before it goes out', async () => {
  const send = vi.fn(async () => expect(write).toHaveBeenCalledOnce() as unknown as string)
  connected = false
  await expect(buy({ send })).rejects.toThrow(NoConnectionException)
  expect(send).not.toHaveBeenCalled()
  connected = true
  await buy({ send })
  expect(send).toHaveBeenCalledOnce()
})
