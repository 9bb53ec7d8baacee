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
  protected override missed(error: unknown) {
    this.error = error
  }
}

const refreshAuction = vi.fn(async (_: string) => {})
const stored = new BehaviorSubject<Auction | null>(null)
let model: Model

beforeEach(() => {
  vi.useFakeTimers()
  refreshAuction.mockReset().mockResolvedValue()
  stored.next(new Auction({ code: 'BIKE', detailsLoaded: true }))
  services.lazy(AuctionsRepository, () => ({ watchAuction: () => stored, refreshAuction }) as never)
  model = new Model({ auctionCode: 'BIKE' })
  model.reload()
  model.onShown()
})
afterEach(() => {
  model.onHidden()
  vi.useRealTimers()
})
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

test('the auction is asked for every five seconds, only while the member sees it', async () => {
  await seconds(11)
  expect(refreshAuction).toHaveBeenCalledTimes(2)
  model.onPausedShown()
  await seconds(20)
  model.onResumedShown()
  await seconds(6)
  expect(refreshAuction).toHaveBeenCalledTimes(3)
  model.onHidden()
  await seconds(20)
  expect(refreshAuction).toHaveBeenCalledTimes(3)
})

test('a slow answer is waited for', async () => {
  refreshAuction.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 12_000)))
  await seconds(16)
  expect(refreshAuction).toHaveBeenCalledTimes(1)
})

test('an auction that can’t be asked for is an error until it can', async () => {
  refreshAuction.mockRejectedValueOnce(new Error('No network'))
  await seconds(6)
  expect(model.error).toMatchObject({ message: 'No network' })
  await seconds(5)
  expect(model.error).toBeNull()
})

test('an auction that is gone, or of which only the list has told, can’t be bid on', () => {
  for (const auction of [null, new Auction({ code: 'BIKE' })]) {
    stored.next(auction)
    expect(model.error).not.toBeNull()
  }
  stored.next(new Auction({ code: 'BIKE', detailsLoaded: true }))
  expect(model.error).toBeNull()
})
