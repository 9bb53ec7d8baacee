import { useSyncExternalStore } from 'react'
import type { Auction } from './auction'
import { auctionStatusOf } from './standing'

function everySecond(changed: () => void) {
  const timer = setInterval(changed, 1000)
  return () => clearInterval(timer)
}

/** Changes by itself when the auction starts or ends. */
export const useAuctionStatus = (auction: Auction) => useSyncExternalStore(everySecond, () => auctionStatusOf(auction))
