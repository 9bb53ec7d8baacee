import { type PricePart, priceParts } from '../../core/format/price'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { Price } from '../../core/ui/Price'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import type { Reward } from '../rewards/reward'
import styles from './AuctionCard.module.css'
import { AuctionTimeLeft } from './AuctionTimeLeft'
import type { Auction } from './auction'
import type { AuctionListEntry } from './auctionListEntry'
import { auctionDetails } from './routes'

const catalogPrice = (_: Auction, reward?: Reward): readonly PricePart[] => {
  const plan = reward?.availablePricePlans[0]
  return plan ? priceParts(plan) : []
}

/** What it takes to have it now, in the points that the reward costs. */
function bidPrice({ currentMaxBid, openingPrice }: Auction, reward?: Reward): readonly PricePart[] {
  const points = currentMaxBid ?? openingPrice
  return points === null ? [] : [{ ...reward?.availablePricePlans[0], points: Math.trunc(points) }]
}

/** Where a card stands: `name` is what analytics count its taps under, `categories` how many of the reward's it names. */
const places = {
  results: { name: 'auctions_item_tap', title: 'rewardName', price: catalogPrice, categories: 1 },
  related: { name: 'related_auctions_item_tap', title: 'name', price: catalogPrice, categories: 2 },
  list: { name: 'rewards_auction_tap', title: 'rewardName', price: bidPrice, categories: 3 },
} as const

interface Props extends AuctionListEntry {
  place: keyof typeof places
}

export function AuctionCard({ auction, reward, place }: Props) {
  const { name, title, price, categories } = places[place]
  const parts = price(auction, reward)
  const category = reward?.categoryNames(categories)
  return (
    <Card
      name={name}
      className={`${styles.card} ${styles[place] ?? ''}`}
      onClick={() => services.get(NavigationService).pushNamed(auctionDetails, { auctionCode: auction.code })}
      {...tapsAbout('Auction', auction.code)}
    >
      <span className={styles.picture}>
        <RemoteImage file={auction.mainImageId} />
        {place === 'list' && <AuctionTimeLeft auction={auction} compact />}
      </span>
      {category && <small>{category}</small>}
      <strong>{auction[title]}</strong>
      {parts.length > 0 && (
        <span className={styles.price}>
          <Price parts={parts} />
        </span>
      )}
    </Card>
  )
}
