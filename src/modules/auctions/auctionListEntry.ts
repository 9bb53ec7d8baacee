import { catchError, combineLatest, map, type Observable, of } from 'rxjs'
import type { DatabaseQuery } from '../../core/database/query'
import { services } from '../../core/services'
import type { Reward } from '../rewards/reward'
import { RewardsRepository } from '../rewards/rewardsRepository'
import type { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'

export interface AuctionListEntry {
  auction: Auction
  /** What is auctioned, where the catalogue has it. */
  reward?: Reward
}

/** The auctions that run now, for `AuctionCard`. They are there without the catalogue as well. */
export const watchEntries = (query?: DatabaseQuery<Auction>): Observable<readonly AuctionListEntry[]> =>
  combineLatest([
    services.get(AuctionsRepository).watchActive(query),
    services
      .get(RewardsRepository)
      .watchRewards(() => ({}))
      .pipe(catchError(() => of([]))),
  ]).pipe(
    map(([auctions, catalogue]) => {
      const rewards = new Map(catalogue.map((reward) => [reward.code, reward]))
      return auctions.map((auction) => ({ auction, reward: rewards.get(auction.rewardCode ?? '') }))
    }),
  )
