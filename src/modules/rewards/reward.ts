/*
 * Defines a reward as it is stored, with its prices, categories, pictures and basket lines as
 * models of their own inside it. When a record is joined with the stored one, `join` settles which
 * basket lines remain, judged by the price plans. The getters derive what the pages show from the
 * stored fields on each read and change nothing. Basket lines and price plans are tied by code
 * alone: a line's `pricePlanCode` has to equal the `code` of one of the reward's plans.
 */
import { bool, date, double, list, local, long, optional, sortLast, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'
import { applicablePricePlans } from '../../core/format/pricePlan'

export class RewardAttribute extends defineModel('VyrRewardAttributeValueDatabaseModel', () => ({
  code: text({ required: true }),
  value: optional(text()),
})) {}

/** So many of a reward, at one of its prices. */
export class RewardBasketItem extends defineModel('VyrRewardBasketItemDatabaseModel', () => ({
  rewardCode: local(text()),
  pricePlanCode: local(text()),
  quantity: local(long({ empty: 1 })),
  points: local(optional(long())),
  lotteryCode: local(optional(text())),
  date: local(optional(date())),
})) {}

/**
 * CatalogueModel filters by `categories` and this `code`, both named as strings, so renaming
 * either means changing that query as well. `name` is what `categoryNames` joins.
 */
export class RewardCategoryOf extends defineModel('VyrRewardAssignedCategoryDatabaseModel', () => ({
  code: text(),
  name: optional(text()),
})) {}

export class RewardOrderLimit extends defineModel('VyrRewardOrderLimitDatabaseModel', () => ({
  schemaCode: optional(text()),
  tierCode: optional(text()),
  orderLimit: optional(long()),
})) {}

/**
 * `code` is what keeps a basket line alive: a plan without one matches no line. The overridden
 * plan's values are flat fields here, though their JSON paths lead into a nested object.
 */
export class RewardPricePlan extends defineModel('VyrRewardPricePlanDatabaseModel', () => ({
  code: optional(text()),
  name: optional(text()),
  description: optional(text()),
  status: optional(text()),
  startDate: optional(date()),
  endDate: optional(date()),
  channel: optional(text()),
  channelName: optional(text()),
  /** P: points, M: money, S and D: both. */
  paymentVariant: optional(text()),
  paymentVariantName: optional(text()),
  pointType: optional(text()),
  pointTypeName: optional(text()),
  points: optional(long()),
  maxPoints: optional(long()),
  money: optional(double()),
  maxMoney: optional(double()),
  currency: optional(text()),
  currencySymbol: optional(text()),
  promotedCode: optional(text()),
  recognitionSchemaCode: optional(text()),
  recognitionTierCode: optional(text()),
  overriddenPricePlanCode: optional(text({ json: 'overriddenPricePlan.code' })),
  overriddenPricePlanPoints: optional(long({ json: 'overriddenPricePlan.points' })),
  overriddenPricePlanMaxPoints: optional(long({ json: 'overriddenPricePlan.maxPoints' })),
  overriddenPricePlanMoney: optional(double({ json: 'overriddenPricePlan.money' })),
  overriddenPricePlanMaxMoney: optional(double({ json: 'overriddenPricePlan.maxMoney' })),
})) {}

/**
 * `type` decides the use: Reward takes 'S' for the small picture and 'L' for the large ones. An
 * entry without `resourceId` is passed over in both cases.
 */
export class RewardResource extends defineModel('VyrRewardResourceDatabaseModel', () => ({
  resourceId: optional(text()),
  name: optional(text()),
  type: optional(text()),
})) {}

/**
 * `wrap: 'code'` at the reward's `tags` names this field, so the two have to change together.
 */
export class RewardTag extends defineModel('VyrRewardTagValueDatabaseModel', () => ({
  code: text({ required: true }),
})) {}

/**
 * Null and an empty list differ: null lets the stored lines stand in when records are joined,
 * while an empty list counts as an answer and leaves the basket without lines of this reward.
 */
type Lines = readonly RewardBasketItem[] | null

/** Something that members get for their points. */
export class Reward extends defineModel(
  'VyrRewardDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    type: optional(text()),
    typeName: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    startDate: optional(date()),
    endDate: optional(date()),
    pricePlans: optional(list(RewardPricePlan)),
    categories: optional(list(RewardCategoryOf)),
    attributes: optional(list(RewardAttribute)),
    tags: optional(list(RewardTag, { json: 'assignedTagCodes', wrap: 'code' })),
    resources: optional(list(RewardResource)),
    firstSmallImageSflId: optional(text()),
    partnerImageId: optional(text()),
    /** What the member has put into the basket. */
    basketItems: local(optional(list(RewardBasketItem))),
    /** The list's and the details' own words for it. */
    wishlist: optional(bool({ json: ['wishlist', 'inWishlist'] })),
    advertProbability: sortLast(optional(long())),
    brand: optional(text()),
    catalogPosition: optional(long()),
    couponLocationCode: optional(text()),
    couponLocationName: optional(text()),
    couponPartnerCode: optional(text()),
    couponPartnerName: optional(text()),
    couponType: optional(text()),
    deliveryMethod: optional(text()),
    deliveryMethodName: optional(text()),
    forCharity: optional(bool()),
    logistic: optional(text()),
    lottery: optional(text()),
    mainReward: optional(bool()),
    manufacturer: optional(text()),
    mobileDisplayed: optional(bool()),
    orderForRegisteredOnly: optional(bool()),
    orderLimits: optional(list(RewardOrderLimit)),
    orderRequiresApproval: optional(bool()),
    orderSingleOnly: optional(bool()),
    partner: optional(text()),
    quantityInPackage: optional(long()),
    rankingValue: optional(double()),
    supplier: optional(text()),
    unitPrice: optional(double()),
    vat: optional(double()),
    votesCount: optional(long()),
    webShopDisplayed: optional(bool()),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['name'], { orNull: true }),
  }),
  {
    id: 'code',
    boundTo: 'member',
    ofMember: ['wishlist'],
    ofGuest: true,
    keep: [
      'description',
      'partnerImageId',
      'manufacturer',
      'brand',
      'couponType',
      'couponPartnerCode',
      'couponPartnerName',
      'couponLocationCode',
      'couponLocationName',
      'supplier',
      'logistic',
      'catalogPosition',
      'unitPrice',
      'quantityInPackage',
      'tags',
      'wishlist',
    ],
    // Lines of the first record win; the stored ones serve only where it has none. They are then
    // held against the first record's plans, not the stored ones: with lines for plans A and B and
    // only A among the plans, the line for B goes. If `pricePlans` is null, no line matches and
    // the list ends up empty.
    join: ({ basketItems, pricePlans }, stored) => ({
      basketItems: linesWithPrice(basketItems ?? stored.basketItems, pricePlans),
    }),
  },
) {
  /**
   * The first that isn't empty wins: the small image's own id, then a resource of type 'S', then
   * the first large one. `||` rather than `??` matters, as an empty id has to fall through too.
   * With only an 'L' resource of id '7', the result is '7'.
   */
  get imageId() {
    return this.firstSmallImageSflId || this.#picture('S') || this.largeImageIds[0] || null
  }

  get largeImageIds() {
    // What isn't large, or has no id, becomes an empty list, which `flatMap` flattens away; the
    // ids keep the order of the resources.
    return (this.resources ?? []).flatMap(({ type, resourceId }) => (type === 'L' && resourceId) || [])
  }

  #picture(wanted: string) {
    // The id is part of the search, so an entry without one doesn't hide a later entry of the same
    // type that has it.
    return this.resources?.find(({ type, resourceId }) => type === wanted && resourceId)?.resourceId
  }

  /** The ways to pay for it, the usual one first. */
  get availablePricePlans() {
    // A null list is handed on as it is, so `applicablePricePlans` has to accept null.
    return applicablePricePlans(this.pricePlans)
  }

  /** At most so many of its categories, as one line. */
  categoryNames(most: number) {
    // Nameless categories go before the cut and so don't use up a place: of 'Home', null, 'Garden'
    // and 'Toys', with `most` 2, there remains 'Home • Garden'. Without any names the result is
    // ''.
    const names = (this.categories ?? []).flatMap(({ name }) => name || [])
    return names.slice(0, most).join(' • ')
  }
}

/** A price that is gone takes its lines out of the basket. */
const linesWithPrice = (lines: Lines, plans: readonly RewardPricePlan[] | null) =>
  lines?.filter((line) => plans?.some(({ code }) => code === line.pricePlanCode)) ?? null
