import { BehaviorSubject, of } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { services } from '../../core/services'
import { Auction } from './auction'
import { AuctionScreenModel } from './auctionScreenModel'
import { AuctionsRepository } from './auctionsRepository'

class Model extends AuctionScreenModel {
  override load() {
    this.watchWith(of('a member'), () => undefined)
  }
}

const refreshAuction = vi.fn(async (_: string) => {})
const stored = new BehaviorSubject<Auction | null>(null)
const running = { code: 'BIKE', status: 'A', detailsLoaded: true }
let model: Model

beforeEach(() => {
  vi.useFakeTimers()
  refreshAuction.mockReset().mockResolvedValue()
  stored.next(new Auction(running))
  services.lazy(AuctionsRepository, () => ({ watchAuction: () => stored, refreshAuction }) as never)
  model = new Model({ auctionCode: 'BIKE' })
  model.reload()
  model.seen.next(true)
})
afterEach(() => {
  model.seen.next(false)
  vi.useRealTimers()
})
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

test('an auction that can’t be asked for stays on the screen, which says that it may be old', async () => {
  refreshAuction.mockRejectedValueOnce(new Error('No network')).mockRejectedValueOnce(new Error('No network'))
  await seconds(11)
  expect([model.error, model.isOutdated]).toEqual([null, true])
  await seconds(5)
  expect(model.isOutdated).toBe(false)
})

test('an auction that is over is asked for until its winner is known', async () => {
  const endDate = new Date(Date.now() - 1000)
  stored.next(new Auction({ ...running, endDate }))
  await seconds(6)
  expect(refreshAuction).toHaveBeenCalledTimes(2)
  stored.next(new Auction({ ...running, endDate, status: 'F', won: true }))
  await seconds(20)
  expect(refreshAuction).toHaveBeenCalledTimes(2)
})

test('an auction that is gone, or of which only the list has told, can’t be bid on', () => {
  for (const auction of [null, new Auction({ code: 'BIKE' })]) {
    stored.next(auction)
    expect(model.error).not.toBeNull()
  }
  stored.next(new Auction(running))
  expect(model.error).toBeNull()
})
