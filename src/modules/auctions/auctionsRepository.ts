import { map } from 'rxjs'
import { activeNowQuery, evaluate } from '../../core/database/query'
import type { Call } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { Auction } from './auction'

const ofMember = { client: 'platform', member: true } as const

/** The codes of those that the member has won. */
async function wonCodes(ask: (call: Call) => Promise<unknown>) {
  const won = (await ask({ ...ofMember, path: '/me/won-auctions' })) as readonly { code: string }[]
  return new Set(won.map(({ code }) => code))
}

export class AuctionsRepository {
  readonly #auctions = listResource(Auction, () => ({
    ...ofMember,
    path: '/me/available-auctions',
    query: { status: 'A' },
    async complete(auctions: readonly { code: string }[], ask) {
      const won = await wonCodes(ask)
      return auctions.map((auction) => ({ ...auction, won: won.has(auction.code) }))
    },
  }))

  /** With the member's last bid. */
  readonly auction = itemResource(Auction, (code: string) => ({
    ...ofMember,
    path: path`/me/auctions/${code}`,
    async complete(auction: object, ask) {
      const newest = { orderField: 'date', orderType: 'DESC', maxResults: '1' }
      const [won, bids] = await Promise.all([
        wonCodes(ask),
        ask({ ...ofMember, path: path`/me/auctions/${code}/bids`, query: newest }),
      ])
      const [last] = bids as readonly { value: number; date: string }[]
      return { ...auction, won: won.has(code), ...(last && { lastBid: last.value, lastBidDate: last.date }) }
    },
  }))

  watchActive() {
    return this.#auctions.watch().pipe(map((all) => evaluate(Auction, all, activeNowQuery())))
  }

  refreshAuctions() {
    return this.#auctions.refresh()
  }
}
