import type { Examples } from '../../gallery/examples'
import { Reward } from '../rewards/reward'
import { AuctionCard } from './AuctionCard'
import { AuctionTimeLeft } from './AuctionTimeLeft'
import { Auction } from './auction'
import { PositionBanner } from './PositionBanner'

const days = (count: number) => new Date(Date.now() + count * 24 * 60 * 60 * 1000)
const auction = (starts: number, ends: number) =>
  new Auction({
    code: 'BIKE',
    name: 'Faltrad',
    rewardName: 'Faltrad 20 Zoll mit Tasche, Beleuchtung und Schloss',
    startDate: days(starts),
    endDate: days(ends),
    currentMaxBid: 1700,
  })
const reward = new Reward({
  code: 'FOLDING_BIKE',
  categories: [{ name: 'Unterwegs' }, { name: 'Freizeit' }, { name: 'Sport' }],
  pricePlans: [{ paymentVariant: 'P', points: 25_000 }],
})

export default {
  'AuctionTimeLeft before, during and after': (
    <div style={{ display: 'grid', gap: 8 }}>
      <AuctionTimeLeft auction={auction(1, 2)} />
      <AuctionTimeLeft auction={auction(-1, 2)} />
      <AuctionTimeLeft auction={auction(-2, -1)} />
    </div>
  ),
  PositionBanner: (
    <div style={{ display: 'grid', gap: 8 }}>
      <PositionBanner position="highest" />
      <PositionBanner position="outbid" />
      <PositionBanner position="won" />
    </div>
  ),
  'AuctionCard in a list, and small': (
    <>
      <AuctionCard place="list" auction={auction(-1, 2)} reward={reward} />
      <div
        style={{
          display: 'grid',
          gridTemplateColumns: 'repeat(auto-fit, minmax(min(100%, 8.5rem), 1fr))',
          gap: 12,
          marginTop: 12,
        }}
      >
        <AuctionCard place="related" auction={auction(-1, 2)} reward={reward} />
        <AuctionCard place="results" auction={auction(-1, 2)} />
      </div>
    </>
  ),
} satisfies Examples
