import { endOfDay, startOfDay } from '../../core/format/dates'
import type { Customer } from '../customer/customer'
import type { Auction } from './auction'

export type AuctionStatus = 'notStarted' | 'started' | 'finished'

/** By the phone's clock. Without a start or an end it runs all day. */
export function auctionStatusOf({ startDate, endDate }: Pick<Auction, 'startDate' | 'endDate'>): AuctionStatus {
  const now = new Date()
  if (now < (startDate ?? startOfDay(now))) return 'notStarted'
  return now <= (endDate ?? endOfDay(now)) ? 'started' : 'finished'
}

/** The back end has said who has won: it ends an auction a moment after the phone's clock does. */
export const isDecided = (auction: Auction) => auctionStatusOf(auction) === 'finished' && auction.status !== 'A'

/** Where the member stands who has bid; null for others, and for whoever hasn't won. */
export function positionOf(auction: Auction, { id }: Pick<Customer, 'id'>) {
  const status = auctionStatusOf(auction)
  if (status === 'finished' && auction.won) return 'won'
  if (status !== 'started' || auction.lastBid === null) return null
  return auction.winnerCustomerId === id ? 'highest' : 'outbid'
}

/** Bids are whole points. The first one is free: the back end knows whether it is enough. */
export function minimumBid({ currentMaxBid, bidStep }: Pick<Auction, 'currentMaxBid' | 'bidStep'>) {
  const highest = Math.trunc(currentMaxBid ?? 0)
  return highest > 0 ? highest + Math.trunc(bidStep ?? 0) : highest
}
