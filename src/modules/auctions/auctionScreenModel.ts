import { combineLatest, type Observable } from 'rxjs'
import { NoDataError } from '../../core/errors'
import { services } from '../../core/services'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'
import { isDecided } from './standing'

/** A screen about one auction. While it's on top, others' bids show within seconds. */
export abstract class AuctionScreenModel extends VyrScreenModel {
  auction: Auction | null = null
  readonly code: string

  constructor({ auctionCode }: { auctionCode: string }) {
    super()
    this.code = auctionCode
    this.follow({
      ask: async () => {
        await services.get(AuctionsRepository).refreshAuction(this.code)
        if (this.error) this.reload({ quietly: true })
      },
      every: 5000,
      isDecided: () => this.busy || (!!this.auction && isDecided(this.auction)),
    })
  }

  override get analyticsItem() {
    return { type: 'Auction', value: this.code }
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
}
