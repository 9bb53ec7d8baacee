import type { DatabaseQuery } from '../../core/database/query'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { FilteredScreenModel } from '../../core/ui/filters/filteredScreenModel'
import { filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { GuestView } from '../../core/ui/screens/GuestView'
import { PageBody } from '../../core/ui/screens/PageBody'
import { CardsSkeleton, times } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { screenTabs } from '../../core/ui/screens/screenTabs'
import { OfferCard } from './OfferCard'
import type { Offer } from './offer'
import { offersFilter } from './offersFilter'
import { OffersRepository } from './offersRepository'
import { offersSearch } from './offersSearch'

const tabs = {
  all: { picture: 'offers/empty_large', empty: 'offers.list.empty' },
  active: { picture: 'offers/active_empty_large', empty: 'offers.list.empty_active' },
  personal: { picture: 'offers/personal_empty_large', empty: 'offers.list.empty_personal' },
} as const
type Tab = keyof typeof tabs

class OffersScreenModel extends FilteredScreenModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  tab: Tab = 'all'
  offers: Record<Tab, readonly Offer[]> = { all: [], active: [], personal: [] }
  filter: ListFilter

  constructor(readonly query?: DatabaseQuery) {
    super()
    this.filter = offersFilter(query)
  }

  override load() {
    this.watch(services.get(OffersRepository).watchOffers(filterQuery(this.filter)), (all) => {
      this.offers = {
        all,
        active: all.filter(({ isActive }) => isActive),
        personal: all.filter(({ personal }) => personal),
      }
    })
  }

  override refresh() {
    return services.get(OffersRepository).refreshOffers()
  }
}

const ListButtons = ({ model }: { model: OffersScreenModel }) => (
  <>
    <SearchButton source={offersSearch({ ...model.query, sort: [['name', 'asc']] })} />
    <FilterButton filter={model.filter} apply={(filter) => model.apply(filter)} />
  </>
)

const OfferTabs = screenTabs('offers.list.title', Object.keys(tabs) as Tab[], (name) => ({
  text: t(`offers.list.tab_${name}`),
  id: `${name}_offers_tab_item`,
  view: `${name}_offers_tab`,
}))

function OfferList({ model: { tab, isMember, offers } }: { model: OffersScreenModel }) {
  const { picture, empty } = tabs[tab]
  const key = `offers_screen_${tab}_offers`
  if (tab === 'personal' && !isMember)
    return <GuestView data-key={`${key}_guest_widget`} text="offers.list.guest.personal" picture={picture} />
  if (!offers[tab].length) return <StateView data-key={`${key}_empty_widget`} picture={picture} message={t(empty)} />
  return (
    <PageBody>
      <ColumnList
        items={offers[tab]}
        id={({ code }) => code}
        gap={12}
        rowHeight={360}
        label={t('offers.list.title')}
        view={`${tab}_offers_list`}
      >
        {(offer) => <OfferCard offer={offer} />}
      </ColumnList>
    </PageBody>
  )
}

export const OffersScreen = defineScreen({
  model: (args: { query?: DatabaseQuery } | void) => new OffersScreenModel(args?.query),
  title: 'offers.list.title',
  public: true,
  actions: ListButtons,
  top: OfferTabs,
  loading: () => <CardsSkeleton cards={times(10, () => [{ height: 180 }, 2])} />,
  body: OfferList,
})
