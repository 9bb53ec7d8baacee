import { map } from 'rxjs'
import { spend } from '../../core/changes/spend'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import { activeNowQuery, combine, type DatabaseQuery, evaluate } from '../../core/database/query'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { waitBriefly } from '../../core/waitBriefly'
import { ExtCouponDatabaseModel } from '../coupons/coupon'
import { CouponRepository } from '../coupons/couponRepository'
import { CustomerService } from '../customer/customerService'
import { changedByOperation } from '../points/pointsRefreshService'
import { PointsRepository } from '../points/pointsRepository'
import { Auction } from './auction'

const ofMember = { client: 'platform', member: true } as const

const wonAuctions: Call = { ...ofMember, path: '/me/won-auctions' }

const stored = (code: string) => services.get(DatabaseService).getById(Auction, stringHash(code))

/** Says of each auction whether the member has won it. */
async function findWon(ask: (call: Call) => Promise<unknown>) {
  const won = (await waitBriefly(ask(wonAuctions))) as readonly { code: string }[] | undefined
  return async (code: string) => (won ? won.some((one) => one.code === code) : (await stored(code))?.won)
}

export class AuctionsRepository {
  static readonly standard = () => new AuctionsRepository()

  /** Only those that run: who has won shows on the one that the member has open. */
  readonly #auctions = listResource(
    Auction,
    () => ({
      ...ofMember,
      path: '/me/available-auctions',
      query: { status: 'A' },
      beside: [wonAuctions],
      async complete(auctions: readonly { code: string }[], ask) {
        const won = await findWon(ask)
        return Promise.all(auctions.map(async (auction) => ({ ...auction, won: await won(auction.code) })))
      },
    }),
    { keepsFresh: true },
  )

  /** With the member's last bid, which the list doesn't tell: nobody should bid without it. */
  readonly #auction = itemResource(
    Auction,
    (code: string) => {
      const newest = { orderField: 'date', orderType: 'DESC', maxResults: '1' }
      const lastBids: Call = { ...ofMember, path: path`/me/auctions/${code}/bids`, query: newest }
      return {
        ...ofMember,
        path: path`/me/auctions/${code}`,
        // Others bid meanwhile.
        timeToUpdate: 5000,
        beside: [wonAuctions, lastBids],
        async complete(auction: object, ask) {
          const [won, bids] = await Promise.all([findWon(ask), ask(lastBids)])
          const [last] = bids as readonly { value: number; date: string }[]
          return { ...auction, won: await won(code), ...(last && { lastBid: last.value, lastBidDate: last.date }) }
        },
      }
    },
    ({ detailsLoaded }) => detailsLoaded,
  )

  /** Those that run now. */
  watchActive(query?: DatabaseQuery<Auction>) {
    return this.#auctions.watch().pipe(map((all) => evaluate(Auction, all, combine(query, activeNowQuery()))))
  }

  refreshAuctions() {
    return this.#auctions.refresh()
  }

  watchAuction(code: string) {
    return this.#auction.watch(code)
  }

  refreshAuction(code: string) {
    return this.#auction.refresh(code)
  }

  /** Done when the bid is booked, also when the answer that says so was lost. */
  async placeBid(code: string, points: number) {
    const latest = async () => (await stored(code))?.lastBidDate?.getTime() ?? null
    const call = { ...ofMember, method: 'POST', path: path`/me/auctions/${code}/bid`, body: { points } } as const
    await spend<unknown, number | null>({
      name: `bid ${code} ${points}`,
      send: () => services.get(ApiClient).request(call),
      before: latest,
      look: async (before) => {
        await this.#auction.refresh(code)
        return (await stored(code))?.lastBid === points && (await latest()) !== before ? true : null
      },
      looksMeanwhile: true,
      changes: [...changedByOperation, ExtCouponDatabaseModel],
      reread: refreshMemberData,
      unclear: t('auctions.bid.confirm.unknown'),
    })
    const member = await services.get(CustomerService).storedCustomer()
    const bid = { lastBid: points, lastBidDate: new Date(), currentMaxBid: points }
    await this.#auction.reread(code, { ...bid, ...(member && { winnerCustomerId: member.id }) })
  }
}

/** What a bid may have changed. Never fails. */
function refreshMemberData() {
  const customers = services.get(CustomerService)
  return Promise.allSettled([
    customers.rereadCustomer(),
    customers.rereadTier(),
    services.get(PointsRepository).rereadBalance(),
    services.get(CouponRepository).refreshCoupons(),
  ])
}
