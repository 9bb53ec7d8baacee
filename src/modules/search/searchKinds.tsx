import type { ReactNode } from 'react'
import { map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { type Findable, fits } from '../../core/ui/lists/searchSource'
import { AuctionCard } from '../auctions/AuctionCard'
import { type AuctionListEntry, watchEntries } from '../auctions/auctionListEntry'
import { AuctionsRepository } from '../auctions/auctionsRepository'
import { auctionDetails } from '../auctions/routes'
import { type CmsNavigationDatabaseModel, inOrder } from '../cms/navigations'
import { CouponCard } from '../coupons/CouponCard'
import type { ExtCouponDatabaseModel } from '../coupons/coupon'
import { couponsSearch } from '../coupons/couponsSearch'
import type { NearbyStation } from '../locations/nearbyStations'
import { StationCard } from '../locations/StationCard'
import { knownStationSearch } from '../locations/stationSearch'
import { StationsEdition } from '../locations/stationsEdition'
import { LotteryTile } from '../lotteries/LotteryTile'
import { lotteriesSearch } from '../lotteries/lotteriesSearch'
import type { RunningLottery } from '../lotteries/runningLotteries'
import { OfferTile } from '../offers/OfferCard'
import type { Offer } from '../offers/offer'
import { offersSearch } from '../offers/offersSearch'
import { RewardCard } from '../rewards/RewardCard'
import type { Reward } from '../rewards/reward'
import { rewardsSearch } from '../rewards/rewardsSearch'

/** What the search of the whole programme finds. */
export interface SearchKind<Item = unknown> extends Omit<Findable<Item>, 'heading'> {
  title: TextKey
  /** Guests have none. */
  members?: true
  card(item: Item): ReactNode
  /** The width of its cards; without one they are as wide as the screen. */
  share?: 'half'
  /** One alone is as wide as the screen all the same. */
  widens?: true
  /** Its cards are rows: they keep their width on a large screen. */
  flat?: true
}

const navigation = () => services.get(NavigationService)

const rewards: SearchKind<Reward> = {
  ...rewardsSearch,
  about: undefined,
  title: 'rewards.global_search.title',
  card: (reward) => <RewardCard reward={reward} />,
  share: 'half',
}

const auctions: SearchKind<AuctionListEntry> = {
  title: 'auctions.global_search.title',
  members: true,
  search: (text) =>
    watchEntries({ sort: [['name', 'asc']] }).pipe(map((all) => all.filter(({ auction }) => fits(text)(auction)))),
  refresh: () => services.get(AuctionsRepository).refreshAuctions(),
  id: ({ auction }) => auction.code,
  label: ({ auction }) => auction.name ?? '',
  open: ({ auction }) => navigation().pushNamed(auctionDetails, { auctionCode: auction.code }),
  card: (found) => <AuctionCard {...found} place="results" />,
  share: 'half',
}

const lotteries: SearchKind<RunningLottery> = {
  ...lotteriesSearch,
  title: 'lotteries.global_search.title',
  members: true,
  card: (found) => <LotteryTile {...found} />,
}

const coupons: SearchKind<ExtCouponDatabaseModel> = {
  ...couponsSearch,
  title: 'coupons.global_search.title',
  members: true,
  search: (text, tags) => couponsSearch.search(text, tags).pipe(map((all) => all.toReversed())),
  card: (coupon) => <CouponCard coupon={coupon} place="list" found />,
  share: 'half',
}

const offers: SearchKind<Offer> = {
  ...offersSearch(),
  title: 'offers.global_search.title',
  card: (offer) => <OfferTile offer={offer} until="offers.global_search.use_before_date" />,
  share: 'half',
  widens: true,
}

const locations: SearchKind<NearbyStation> = {
  ...knownStationSearch({ title: 'locations.global_search.title', row: 'search' }),
  card: (found) => (
    <StationCard {...found} row={services.get(StationsEdition).holdsAll ? 'platformSearch' : 'search'} />
  ),
  flat: true,
}

/** By the editors' name for each. */
const kinds: Readonly<Record<string, SearchKind>> = { rewards, auctions, lotteries, coupons, offers, locations }

export interface ListedKind extends SearchKind {
  heading: string
}

/** The kinds that the editors have chosen, each once; without their choice all of them. */
export function listKinds(
  navigation: Pick<CmsNavigationDatabaseModel, 'items'> | null,
  isMember: boolean,
): readonly ListedKind[] {
  const chosen = navigation?.items?.length
    ? inOrder(navigation.items)
    : Object.keys(kinds).map((alias) => ({ alias, name: null }))
  const listed = new Map<string, ListedKind>()
  for (const { alias, name } of chosen) {
    const kind = Object.hasOwn(kinds, alias ?? '') && kinds[alias ?? '']
    if (kind && !listed.has(alias!) && (isMember || !kind.members))
      listed.set(alias!, { ...kind, heading: name || t(kind.title) })
  }
  return [...listed.values()]
}
