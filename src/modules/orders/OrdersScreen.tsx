import { map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { dictionaryOptions } from '../../core/reference/filterOptions'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { dateSection } from '../../core/ui/filters/dateSection'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { FilteredScreenModel } from '../../core/ui/filters/filteredScreenModel'
import { activeCount, filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import { optionsSection } from '../../core/ui/filters/optionsSection'
import { sortSection } from '../../core/ui/filters/sortSection'
import { ItemList } from '../../core/ui/lists/ItemList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { fits, type SearchSource } from '../../core/ui/lists/searchSource'
import { defineScreen } from '../../core/ui/screens/screen'
import { OrderCard } from './OrderCard'
import { OrdersSkeleton } from './OrdersSkeleton'
import type { Order } from './order'
import { OrdersRepository } from './ordersRepository'
import { orderDetails } from './routes'

const repository = () => services.get(OrdersRepository)

const ordersSearch: SearchSource<Order> = {
  key: 'OrdersSearch',
  title: 'orders.list.search.title',
  search: (text) =>
    repository()
      .watchOrders({ sort: [['date', 'desc']] })
      .pipe(map((all) => all.filter(fits(text)))),
  refresh: () => repository().refreshOrders(),
  id: ({ orderId }) => orderId,
  label: ({ orderId }) => t('orders.list.id', { orderId }),
  open: ({ orderId }) => services.get(NavigationService).pushNamed(orderDetails, { orderId }),
  card: (order) => <OrderCard order={order} name="orders_search_item_tap" />,
}

const ordersFilter = (): ListFilter => ({
  name: 'OrdersFilter',
  sections: [
    sortSection('OrdersSorts', 'orders.list.filters.sorts.title', [
      {
        label: 'orders.list.filters.sorts.defaults',
        sort: [
          ['date', 'desc'],
          ['orderId', 'desc'],
        ],
      },
      { label: 'orders.list.filters.sorts.date_asc', sort: [['date', 'asc']] },
      { label: 'orders.list.filters.sorts.date_desc', sort: [['date', 'desc']] },
    ]),
    dateSection('OrdersDateFilter', 'orders.list.filters.date.title'),
    optionsSection({
      name: 'OrdersStatusFilter',
      title: 'orders.list.filters.status.title',
      property: 'status',
      options: () => dictionaryOptions('ORDER_STATUSES', repository().watchOrders(), ({ status }) => status),
    }),
  ],
  count: (query) => repository().countOrders(query),
})

class OrdersListScreenModel extends FilteredScreenModel {
  orders: readonly Order[] = []
  filter = ordersFilter()

  override load() {
    this.watch(repository().watchOrders(filterQuery(this.filter)), (orders) => {
      this.orders = orders
    })
  }

  override refresh() {
    return repository().refreshOrders()
  }
}

const ListButtons = ({ model }: { model: OrdersListScreenModel }) =>
  !model.busy &&
  !model.error && (
    <>
      <SearchButton source={ordersSearch} />
      <FilterButton filter={model.filter} apply={(filter) => model.apply(filter)} />
    </>
  )

/** What the member has ordered for his points. */
export const OrdersScreen = defineScreen({
  model: () => new OrdersListScreenModel(),
  title: ({ orders }) => t('orders.list.title_count', { count: orders.length }),
  titleAtOnce: 'orders.list.title',
  guest: { text: 'orders.list.guest', picture: 'orders/empty_large' },
  actions: ListButtons,
  loading: OrdersSkeleton,
  empty: ({ orders, filter }) =>
    orders.length
      ? false
      : activeCount(filter)
        ? { text: 'core.search.empty', picture: 'core/search_empty_large' }
        : { text: 'orders.list.empty', picture: 'orders/empty_large' },
  body: ({ model }) => (
    <div style={{ padding: 16 }}>
      <ItemList
        items={model.orders}
        id={({ orderId }) => orderId}
        gap={12}
        rowHeight={80}
        label={t('orders.list.title')}
        view="orders_list"
      >
        {(order) => <OrderCard order={order} />}
      </ItemList>
    </div>
  ),
})
