import { combineLatest, exhaustMap, type Observable, Subscription, timer } from 'rxjs'
import { NetworkBoundResourceCancelled, NoDataError } from '../../core/network/errors'
import { services } from '../../core/services'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'

/** A screen about one auction. While it's on top, others' bids show within seconds. */
export abstract class AuctionScreenModel extends VyrScreenModel {
  auction: Auction | null = null
  readonly code: string
  #live = Subscription.EMPTY

  constructor({ auctionCode }: { auctionCode: string }) {
    super()
    this.code = auctionCode
  }

  override get analyticsItem() {
    return { type: 'Auction', value: this.code }
  }

  override onShown() {
    this.#live.unsubscribe()
    this.#live = timer(5000, 5000)
      .pipe(exhaustMap(() => this.#refresh()))
      .subscribe()
  }

  override onHidden() {
    this.#live.unsubscribe()
  }

  override onPausedShown() {
    this.onHidden()
  }

  override onResumedShown() {
    this.onShown()
  }

  override onReturned() {
    this.reload({ quietly: true })
  }

  /** The auction, and what else the screen can't do without. */
  protected watchWith<T>(other: Observable<T | null>, take: (other: T) => void) {
    const auction = services.get(AuctionsRepository).watchAuction(this.code)
    this.watch(combineLatest([auction, other]), ([auction, other]) => {
      this.auction = auction
      if (!auction?.detailsLoaded || !other) throw new NoDataError('No auction')
      this.error = null
      take(other)
    })
  }

  /** What it shows may no longer be true. */
  protected missed(_error: unknown) {}

  async #refresh() {
    if (!this.auction) return
    const live = this.#live
    try {
      await services.get(AuctionsRepository).refreshAuction(this.code)
      if (this.error && !live.closed) this.reload({ quietly: true })
    } catch (error) {
      if (!live.closed && !(error instanceof NetworkBoundResourceCancelled)) this.missed(error)
    }
  }
}
