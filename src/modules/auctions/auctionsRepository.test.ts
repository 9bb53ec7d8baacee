import { beforeEach, expect, test, vi } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { ApiValidationException, NetworkTimeoutException, ToldException } from '../../core/errors'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
import { CouponRepository } from '../coupons/couponRepository'
import { CustomerService } from '../customer/customerService'
import { PointsRepository } from '../points/pointsRepository'
import { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'

const bike = { code: 'BIKE', name: 'Faltrad', lastBid: 900, reward: { code: 'FOLDING_BIKE' } }
const camera = { code: 'CAMERA', name: 'Dashcam', reward: null }
let answers: Record<string, unknown>
let saved: Auction[]

beforeEach(() => {
  answers = {
    '/me/available-auctions': [bike, camera],
    '/me/won-auctions': [{ code: 'CAMERA' }, { code: 'OLD' }],
    '/me/auctions/BIKE': bike,
    '/me/auctions/BIKE/bids': [{ value: 1700, date: '2026-12-30T20:14:00.000Z' }],
  }
  saved = []
  const request = async ({ path }: Call) => {
    const data = answers[path]
    if (data instanceof Error) throw data
    return { data }
  }
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  const keep = (model: unknown, items: Auction[]) => void (model === Auction && saved.push(...items))
  const tx = { put: keep, merge: keep, all: () => ({ get: () => saved.at(-1) }) }
  const write = async (_: unknown, action: (tx: object) => unknown) => action(tx)
  const getById = async () => saved.at(-1) ?? null
  services.lazy(DatabaseService, () => ({ write, getById }) as unknown as DatabaseService)
})

test('the list says which of its auctions the member has won', async () => {
  await new AuctionsRepository().refreshAuctions()
  expect(saved.map(({ code, won }) => [code, won])).toEqual([
    ['BIKE', false],
    ['CAMERA', true],
  ])
})

test.each([
  ['the newest', [{ value: 1700, date: '2026-12-30T20:14:00.000Z' }], 1700],
  ['what the auction itself says, where there is none', [], 900],
])('one auction has the member’s bid: %s', async (_, bids, lastBid) => {
  answers['/me/auctions/BIKE/bids'] = bids
  await new AuctionsRepository().refreshAuction('BIKE')
  expect(saved).toMatchObject([{ code: 'BIKE', lastBid, rewardCode: 'FOLDING_BIKE', won: false, detailsLoaded: true }])
})

const refusal = new ApiValidationException('VALIDATION_ERROR', 'Zu wenig', { details: { status: 400 } })
const lost = new NetworkTimeoutException('No answer')
const booked = [{ value: 1900, date: '2026-12-31T09:00:00.000Z' }]
const earlier = [{ value: 1700, date: '2026-12-30T20:14:00.000Z' }]

test.each([
  ['accepted, though the auction can’t be asked for then', null, lost, 'done'],
  ['refused', refusal, earlier, refusal],
  ['refused since it was booked at the first try', refusal, booked, 'done'],
  ['sent without an answer, and booked', lost, booked, 'done'],
  ['sent without an answer, and not booked within a minute', lost, earlier, expect.any(ToldException)],
  ['sent without an answer, and nobody knows', lost, lost, expect.any(ToldException)],
])('a bid that is %s', async (_, answer, bids, outcome) => {
  const refreshed = vi.fn(async () => {})
  const storedCustomer = async () => ({ id: 7 })
  services.lazy(CustomerService, () => ({ storedCustomer, rereadCustomer: refreshed, rereadTier: refreshed }) as never)
  services.lazy(PointsRepository, () => ({ rereadBalance: refreshed }) as never)
  services.lazy(CouponRepository, () => ({ refreshCoupons: refreshed }) as never)
  const repository = new AuctionsRepository()
  await repository.refreshAuction('BIKE')
  answers['/me/auctions/BIKE/bid'] = answer
  answers['/me/auctions/BIKE/bids'] = bids
  vi.useFakeTimers()
  const placing = repository.placeBid('BIKE', 1900).then(
    () => 'done',
    (error) => error,
  )
  await vi.advanceTimersByTimeAsync(70_000)
  vi.useRealTimers()
  const result = await placing
  expect(result).toEqual(outcome)
  // A refusal leaves the rest as it was. What nobody knows may still come: then all is fetched more than once.
  const times = outcome === refusal ? 0 : outcome === 'done' ? 4 : 8
  expect(refreshed).toHaveBeenCalledTimes(times)
  if (outcome === 'done') expect(saved.at(-1)).toMatchObject({ lastBid: 1900 })
})
