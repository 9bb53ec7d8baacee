import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Auction } from './auction'
import { auctionStatusOf, minimumBid, positionOf } from './standing'

beforeEach(() => vi.useFakeTimers({ now: new Date('2027-01-05T12:00:00') }))
afterEach(() => vi.useRealTimers())

test.each([
  ['no dates', undefined, undefined, 'started'],
  ['a start this second', '2027-01-05T12:00:00', undefined, 'started'],
  ['an end this second', undefined, '2027-01-05T12:00:00', 'started'],
  ['a start in a second', '2027-01-05T12:00:01', '2027-01-09T12:00:00', 'notStarted'],
  ['an end a second ago', '2027-01-01T12:00:00', '2027-01-05T11:59:59', 'finished'],
])('an auction with %s is %s, %s: %s', (_, start, end, status) => {
  const date = (text?: string) => (text ? new Date(text) : null)
  expect(auctionStatusOf({ startDate: date(start), endDate: date(end) })).toBe(status)
})

test.each([
  [null, 100, 0],
  [0, 100, 0],
  [250, null, 250],
  [150.7, 10.9, 160],
])('after a bid of %s, by steps of %s, the next one is at least %i', (currentMaxBid, bidStep, least) =>
  expect(minimumBid({ currentMaxBid, bidStep })).toBe(least),
)

const past = new Date('2027-01-01')
test.each([
  [{ lastBid: 100, winnerCustomerId: 7 }, 'highest'],
  [{ lastBid: 100, winnerCustomerId: 8 }, 'outbid'],
  [{ lastBid: 100 }, 'outbid'],
  [{ winnerCustomerId: 7 }, null],
  [{ lastBid: 100, winnerCustomerId: 7, won: true, endDate: past }, 'won'],
  [{ lastBid: 100, winnerCustomerId: 7, endDate: past }, null],
])('with %j member 7 stands: %s', (auction, position) =>
  expect(positionOf(new Auction({ code: 'BIKE', ...auction }), { id: 7 })).toBe(position),
)
