import { useEffect, useRef, useState } from 'react'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { dateSection } from '../../../core/ui/filters/dateSection'
import { FilterButton } from '../../../core/ui/filters/FilterButton'
import { activeCount, filterQuery, type ListFilter } from '../../../core/ui/filters/listFilter'
import { sortSection } from '../../../core/ui/filters/sortSection'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { CardsSkeleton, times } from '../../../core/ui/Skeletons'
import { StateView } from '../../../core/ui/StateView'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import { ExtTransactionsHistoryService } from '../../transactions/extTransactionsHistoryService'
import { HistoryRow } from '../../transactions/HistoryRow'
import { type HistoryItem, itemId } from '../../transactions/history'
import { extTransactionsFilter } from '../../transactions/routes'
import styles from './ExtTransactionsScreen.module.css'

const history = () => services.get(ExtTransactionsHistoryService)

const extTransactionsFilterSections = () => [
  sortSection('TransactionsSorts', 'ext.transactions.list.filters.sorts.title', [
    { label: 'ext.transactions.list.filters.sorts.date_desc', sort: [['date', 'desc']] },
    { label: 'ext.transactions.list.filters.sorts.date_asc', sort: [['date', 'asc']] },
    { label: 'ext.transactions.list.filters.sorts.name_asc', sort: [['typeName', 'asc']] },
    { label: 'ext.transactions.list.filters.sorts.name_desc', sort: [['typeName', 'desc']] },
  ]),
  dateSection('TransactionsDateFilter', 'ext.transactions.list.filters.date.title'),
]

class ExtTransactionsScreenModel extends VyrScreenModel {
  entries: readonly HistoryItem[] = []
  filter: ListFilter = {
    name: 'ExtTransactionsFilter',
    sections: extTransactionsFilterSections(),
    count: (query) => history().countHistory(query),
  }

  override load() {
    this.watch(history().watchHistory(filterQuery(this.filter)), (entries) => {
      this.entries = entries
    })
  }

  override refresh() {
    return history().refreshAll()
  }

  override onReturned() {
    this.reload({ quietly: true })
  }

  apply(filter: ListFilter) {
    this.filter = filter
    this.reload({ quietly: true })
  }
}

const TransactionsFilterButton = ({ model }: { model: ExtTransactionsScreenModel }) =>
  !model.busy &&
  !model.error && (
    <FilterButton filter={model.filter} page={extTransactionsFilter} apply={(filter) => model.apply(filter)} />
  )

function Transactions({ model }: { model: ExtTransactionsScreenModel }) {
  const list = useRef<HTMLDivElement>(null)
  const [shown, setShown] = useState(model.filter)
  // What was asked for begins at the top.
  useEffect(() => {
    if (shown === model.filter) return
    setShown(model.filter)
    list.current?.scrollIntoView()
  }, [shown, model.filter])
  if (!model.entries.length) return <NoTransactions narrowed={activeCount(model.filter) > 0} />
  return (
    <div ref={list} className={styles.list}>
      <ItemList items={model.entries} id={itemId} gap={12} rowHeight={96} label={t('ext.transactions.list.title')}>
        {row}
      </ItemList>
    </div>
  )
}

const row = (item: HistoryItem) => (
  <Card className={styles.card}>
    <HistoryRow item={item} data-key="transactions_item_widget_tap_gesture" />
  </Card>
)

const NoTransactions = ({ narrowed }: { narrowed: boolean }) =>
  narrowed ? (
    <StateView picture="core/search_empty_large" message={t('core.search.empty')} />
  ) : (
    <StateView
      data-key="transactions_screen_empty_widget"
      picture="transactions/empty_large"
      title={t('ext.transactions.list.empty.title')}
      message={t('ext.transactions.list.empty.message')}
    />
  )

const TransactionsSkeleton = () => (
  <CardsSkeleton cards={times(10, () => [[{ width: 42, height: 42 }, 2, { width: 64, height: 16 }]])} />
)

export const ExtTransactionsScreen = defineScreen({
  model: () => new ExtTransactionsScreenModel(),
  title: 'ext.transactions.list.title',
  guest: { text: 'ext.transactions.list.guest', picture: 'transactions/empty_large' },
  kind: 'list',
  keyedBar: true,
  actions: TransactionsFilterButton,
  loading: TransactionsSkeleton,
  body: Transactions,
})
