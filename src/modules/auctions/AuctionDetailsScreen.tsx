import { equalTo, not } from '../../core/database/query'
import { formatWhole } from '../../core/format/numbers'
import { formatPoints } from '../../core/format/points'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Carousel } from '../../core/ui/lists/Carousel'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { CollapsingHeader } from '../../core/ui/screens/CollapsingHeader'
import { PageBody } from '../../core/ui/screens/PageBody'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Customer } from '../customer/customer'
import { CustomerService } from '../customer/customerService'
import { RewardsRepository } from '../rewards/rewardsRepository'
import { AuctionCard } from './AuctionCard'
import styles from './AuctionDetailsScreen.module.css'
import { AuctionTimeLeft } from './AuctionTimeLeft'
import type { Auction } from './auction'
import { type AuctionListEntry, watchEntries } from './auctionListEntry'
import { AuctionScreenModel } from './auctionScreenModel'
import { AuctionsRepository } from './auctionsRepository'
import { PositionBanner } from './PositionBanner'
import { auctionBid } from './routes'
import { type AuctionStatus, auctionStatusOf, positionOf } from './standing'
import { useAuctionStatus } from './useAuctionStatus'

export class AuctionDetailsScreenModel extends AuctionScreenModel {
  customer: Customer | null = null
  related: readonly AuctionListEntry[] = []

  override load() {
    this.watchWith(services.get(CustomerService).watchCustomer(), (customer) => {
      this.customer = customer
    })
    const others = { filter: not(equalTo('code', this.code)), sort: [['name', 'asc']], limit: 10 } as const
    this.watchBeside(watchEntries(others), (related) => {
      this.related = related
    })
  }

  override async refresh() {
    // The list has only those that run, and drops this one unless it was asked for just now.
    await services.get(AuctionsRepository).refreshAuction(this.code)
    await services.get(AuctionsRepository).refreshAuctions()
    await services.get(RewardsRepository).refreshRewards()
  }

  bid() {
    if (auctionStatusOf(this.auction!) === 'started')
      services.get(NavigationService).pushNamed(auctionBid, { auctionCode: this.code })
  }
}

interface Fact {
  label: TextKey
  value: (auction: Auction) => number | null
  format?: (value: number) => string
  /** Stands there as long as there is no value; without one the whole row waits. */
  none?: TextKey
}

const points = (value: number) => formatPoints(Math.trunc(value))
const increment: Fact = { label: 'auctions.details.bid_increment', value: ({ bidStep }) => bidStep }
const start: Fact = { label: 'auctions.details.start_price', value: ({ openingPrice }) => openingPrice }
const minimum: Fact = { label: 'auctions.details.minimum_price', value: ({ minimumSalePrice }) => minimumSalePrice }
const highest = ({ currentMaxBid }: Auction) => currentMaxBid

const facts: Readonly<Record<AuctionStatus, readonly Fact[]>> = {
  notStarted: [increment, start, minimum],
  started: [
    { label: 'auctions.details.current_bid', value: highest, none: 'auctions.details.current_bid_empty' },
    increment,
    start,
    minimum,
    {
      label: 'auctions.details.bidding_members',
      value: ({ numberOfBidders }) => numberOfBidders,
      format: formatWhole,
      none: 'auctions.details.bidding_members_empty',
    },
  ],
  finished: [{ label: 'auctions.details.winning_bid', value: highest }, start, minimum],
}

const AuctionFacts = ({ auction, status }: { auction: Auction; status: AuctionStatus }) => (
  <Card className={styles.facts}>
    <h2>{t('auctions.details.title')}</h2>
    {facts[status].map(({ label, value, format = points, none }) => {
      const known = value(auction)
      if (known === null && !none) return null
      const text = known === null ? t(none!) : format(known)
      // What one bids against.
      const isCurrent = known !== null && label === 'auctions.details.current_bid'
      return <LabelRow key={label} label={t(label)} value={isCurrent ? <b>{text}</b> : text} />
    })}
  </Card>
)

function AuctionDetails({ model }: { model: AuctionDetailsScreenModel }) {
  const { related } = model
  const auction = model.auction!
  const status = useAuctionStatus(auction)
  const position = positionOf(auction, model.customer!)
  const pictures = auction.galleryImageIds.map((file) => <RemoteImage key={file} file={file} />)
  return (
    <article>
      <CollapsingHeader title={auction.name ?? ''} strip={<AuctionTimeLeft auction={auction} />}>
        {pictures.length ? pictures : <Picture name="core/placeholder_large" />}
      </CollapsingHeader>
      <PageBody>
        {position && <PositionBanner position={position} />}
        <Card className={styles.words}>
          <h1>{auction.name}</h1>
          {auction.description && (
            <ExpandableText lines={3} html>
              {auction.description}
            </ExpandableText>
          )}
        </Card>
        <AuctionFacts auction={auction} status={status} />
        {related.length > 0 && (
          <section>
            <SectionHeading>{t('auctions.details.more_auctions')}</SectionHeading>
            <Carousel
              label={t('auctions.details.more_auctions')}
              items={related}
              id={({ auction }) => auction.code}
              share="half"
            >
              {(one) => <AuctionCard place="related" {...one} />}
            </Carousel>
          </section>
        )}
      </PageBody>
    </article>
  )
}

function BidPanel({ model }: { model: AuctionDetailsScreenModel }) {
  const status = useAuctionStatus(model.auction!)
  if (status === 'finished') return null
  return (
    <Button name="bid_button" disabled={status !== 'started'} onClick={() => model.bid()}>
      {t('auctions.details.bid')}
    </Button>
  )
}

export const AuctionDetailsScreen = defineScreen({
  model: (args: { auctionCode: string }) => new AuctionDetailsScreenModel(args),
  title: 'auctions.details.title',
  guest: { text: 'rewards.list.guest.auctions', picture: 'auctions/empty_large' },
  kind: 'detail',
  body: AuctionDetails,
  panel: BidPanel,
})
