import { same } from '../../core/database/model'
import { type CmsNavigationDatabaseModel, type CmsNavigationItem, inOrder } from '../cms/navigations'
import { HomeSectionModel, type SectionItem } from '../menu/homeSection'
import { refuelingSection } from '../refueling/homeSection'
import { connectivitySection } from './connectivitySection'
import { recognitionSection } from './RecognitionSection'

interface Kind {
  /** Guests don't see it. */
  members?: true
  /** Only with a loyalty card there is something to see. */
  card?: true
  /** Of its skeleton. 0: mostly it has nothing to say; it loads at once. */
  height: number
  /** Tells apart several sections of this kind. */
  by?: 'alias' | 'code'
  section: ConstructorParameters<typeof HomeSectionModel>[2]
}

/** What the editors can put on the home screen. What comes first loads with it, the rest when the member comes near. */
const kinds: Readonly<Record<string, Kind>> = {
  connectivity: { height: 0, section: connectivitySection },
  update: { height: 0, section: async () => (await import('./updateSection')).updateSection },
  profile_completion: {
    height: 0,
    members: true,
    section: async () => (await import('../customer/profileCompletionSection')).profileCompletionSection,
  },
  recognition: { height: 368, members: true, section: recognitionSection },
  refueling: { height: 124, members: true, section: refuelingSection },
  coupons: { height: 338, members: true, section: async () => (await import('../coupons/homeSection')).couponsSection },
  stations: { height: 413, section: async () => (await import('../locations/homeSection')).stationsSection },
  lotteries: { height: 208, section: async () => (await import('../lotteries/homeSection')).lotteriesSection },
  stamps: {
    height: 269,
    members: true,
    card: true,
    section: async () => (await import('../stamps/homeSection')).stampsSection,
  },
  offers: { height: 382, section: async () => (await import('../offers/promotionSection')).promotionSection },
  external_offers: {
    height: 423,
    members: true,
    card: true,
    section: async () => (await import('../offers/externalOffersSection')).externalOffersSection,
  },
  rewards: { height: 358, section: async () => (await import('../rewards/homeSection')).rewardsSection },
  transactions: {
    height: 511,
    members: true,
    section: async () => (await import('../transactions/homeSection')).transactionsSection,
  },
  surveys: { height: 186, members: true, section: async () => (await import('../surveys/homeSection')).surveysSection },
  carousel: { height: 155, by: 'alias', section: async () => (await import('./carouselSection')).carouselSection },
  shortcuts: {
    height: 130,
    by: 'alias',
    section: async () => (await import('./shortcutsSection')).shortcutsSection,
  },
  progress_tracker: {
    height: 130,
    members: true,
    by: 'code',
    section: async () => (await import('./progressTrackerSection')).progressTrackerSection,
  },
}

const standard = {
  guest: ['connectivity', 'update', 'refueling'],
  member: [
    'connectivity',
    'update',
    'profile_completion',
    'recognition',
    'refueling',
    'stamps',
    'external_offers',
    'transactions',
    'surveys',
  ],
}

interface Listed {
  key: string
  kind: string
  item: SectionItem
}

/** The sections in the editors' order, or the app's own where they have none. Kinds for newer apps are left out. */
export function listSections(
  navigation: Pick<CmsNavigationDatabaseModel, 'items'> | null,
  hasCard: boolean,
  isMember: boolean,
): readonly Listed[] {
  const listed = new Map<string, Listed>()
  const fits = ({ alias }: CmsNavigationItem) => {
    const kind = kinds[alias ?? '']
    return kind && (isMember || !kind.members) && (!kind.card || hasCard)
  }
  if (!navigation?.items?.length)
    return standard[isMember ? 'member' : 'guest'].map((kind) => ({ key: kind, kind, item: null }))
  for (const item of inOrder(navigation.items.filter(fits))) {
    const kind = item.alias!
    const { by } = kinds[kind]!
    const key = by ? `${kind}_${item.property(by)}` : kind
    if (!listed.has(key)) listed.set(key, { key, kind, item })
  }
  return [...listed.values()]
}

/** Sections that stay keep what they show. */
export const makeSections = (listed: readonly Listed[], present: readonly HomeSectionModel[]) =>
  listed.map(
    ({ key, kind, item }) =>
      present.find((section) => section.key === key && same(section.item, item)) ??
      new HomeSectionModel(key, item, kinds[kind]!.section, kinds[kind]!.height),
  )
