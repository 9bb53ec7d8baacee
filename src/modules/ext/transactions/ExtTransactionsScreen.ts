import { services } from '../../../core/services'
import { dateSection } from '../../../core/ui/filters/dateSection'
import { sortSection } from '../../../core/ui/filters/sortSection'
import { historyScreen } from '../../transactions/historyScreen'
import { extTransactionsFilter } from '../../transactions/routes'
import { TransactionsHistoryService } from '../../transactions/transactionsHistoryService'

const history = () => services.get(TransactionsHistoryService)

/** Bookings together with the fuel paid in the app. */
export const ExtTransactionsScreen = historyScreen({
  title: 'ext.transactions.list.title',
  guest: 'ext.transactions.list.guest',
  empty: { title: 'ext.transactions.list.empty.title', message: 'ext.transactions.list.empty.message' },
  keyedBar: true,
  watch: (query) => history().watchHistory(query),
  refresh: () => history().refreshAll(),
  filterPage: extTransactionsFilter,
  filter: () => ({
    name: 'ExtTransactionsFilter',
    sections: [
      sortSection('TransactionsSorts', 'ext.transactions.list.filters.sorts.title', [
        { label: 'ext.transactions.list.filters.sorts.date_desc', sort: [['date', 'desc']] },
        { label: 'ext.transactions.list.filters.sorts.date_asc', sort: [['date', 'asc']] },
        { label: 'ext.transactions.list.filters.sorts.name_asc', sort: [['typeName', 'asc']] },
        { label: 'ext.transactions.list.filters.sorts.name_desc', sort: [['typeName', 'desc']] },
      ]),
      dateSection('TransactionsDateFilter', 'ext.transactions.list.filters.date.title'),
    ],
    count: (query) => history().countHistory(query),
  }),
})
