import { bool, date, double, list, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

export class AuctionResource extends defineModel('VyrAuctionResourceDatabaseModel', () => ({
  type: optional(text()),
  name: optional(text()),
  resourceId: optional(text()),
})) {}

/** A reward for whoever bids the most points. */
export class Auction extends defineModel(
  'VyrAuctionDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    startDate: optional(date()),
    endDate: optional(date()),
    openingPrice: optional(double()),
    bidStep: optional(double()),
    currentMaxBid: optional(double()),
    minimumSalePrice: optional(double()),
    /** The member's own. */
    lastBid: optional(double()),
    lastBidDate: optional(date()),
    numberOfBidders: optional(long()),
    won: optional(bool()),
    winnerCustomerId: optional(long()),
    rewardCode: optional(text({ json: 'reward.code' })),
    rewardName: optional(text({ json: 'reward.name' })),
    rewardType: optional(text({ json: 'reward.type' })),
    rewardDescription: optional(text({ json: 'reward.description' })),
    rewardRankingValue: optional(double({ json: 'reward.rewardRankingValue' })),
    resources: optional(list(AuctionResource, { json: 'reward.resources' })),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['name', 'rewardName']),
  }),
  {
    id: 'code',
    boundTo: 'member',
    keep: ['winnerCustomerId', 'numberOfBidders', 'lastBid', 'lastBidDate'],
  },
) {
  /** For a tile. */
  get mainImageId() {
    const find = (wanted: string) => this.resources?.find(({ type }) => type === wanted)?.resourceId
    return find('S') ?? find('L') ?? null
  }

  get galleryImageIds() {
    return (this.resources ?? []).flatMap(({ type, resourceId }) => (type === 'L' && resourceId ? [resourceId] : []))
  }
}
