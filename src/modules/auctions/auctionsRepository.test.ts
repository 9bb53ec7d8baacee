import { beforeEach, expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { services } from '../../core/services'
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
  const request = async ({ path }: Call) => ({ data: answers[path] })
  services.lazy(ApiClient, () => ({ request }) as unknown as ApiClient)
  const keep = (model: unknown, items: Auction[]) => void (model === Auction && saved.push(...items))
  const write = async (_: unknown, action: (tx: object) => unknown) => action({ put: keep, merge: keep })
  services.lazy(DatabaseService, () => ({ write }) as unknown as DatabaseService)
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
  await new AuctionsRepository().auction.refresh('BIKE')
  expect(saved).toMatchObject([{ code: 'BIKE', lastBid, rewardCode: 'FOLDING_BIKE', won: false, detailsLoaded: true }])
})
