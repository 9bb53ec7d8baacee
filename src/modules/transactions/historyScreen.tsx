import { type ComponentProps, type ReactNode, useEffect, useRef, useState } from 'react'
import type { Observable } from 'rxjs'
import type { DatabaseQuery } from '../../core/database/query'
import { type TextKey, t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { FilteredScreenModel } from '../../core/ui/filters/filteredScreenModel'
import { activeCount, type filter, filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { ItemList } from '../../core/ui/lists/ItemList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import type { SearchSource } from '../../core/ui/lists/searchSource'
import { PageBody } from '../../core/ui/screens/PageBody'
import { CardsSkeleton, times } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { HistoryRow } from './HistoryRow'
import { type HistoryItem, itemId } from './history'
import styles from './historyScreen.module.css'
import type { TransactionsListArguments } from './routes'

/** What the brand and the platform do differently. */
interface Edition {
  title: TextKey
  guest: TextKey
  empty: { title?: TextKey; message: TextKey }
  /** `customerId` names another member of the household. */
  watch: (query: DatabaseQuery, customerId?: number) => Observable<readonly HistoryItem[]>
  refresh: () => Promise<unknown>
  /** As the member finds it. */
  filter: (customerId?: number) => ListFilter
  filterPage?: typeof filter
  search?: SearchSource
  card?: (item: HistoryItem) => ReactNode
  keyedBar?: boolean
  /** Two side by side on a large screen. */
  inColumns?: true
}

class HistoryScreenModel extends FilteredScreenModel {
  entries: readonly HistoryItem[] = []
  filter: ListFilter

  readonly #customerId: number | undefined

  constructor(
    readonly edition: Edition,
    { customerId }: TransactionsListArguments,
  ) {
    super()
    this.#customerId = customerId
    this.filter = edition.filter(customerId)
  }

  override load() {
    this.watch(this.edition.watch(filterQuery(this.filter), this.#customerId), (entries) => {
      this.entries = entries
    })
  }

  override async refresh() {
    if (this.#customerId === undefined) await this.edition.refresh()
    else this.reload({ quietly: true })
  }
}

const ListButtons = ({ model }: { model: HistoryScreenModel }) =>
  !model.busy &&
  !model.error && (
    <>
      {model.edition.search && <SearchButton source={model.edition.search} />}
      <FilterButton filter={model.filter} page={model.edition.filterPage} apply={(filter) => model.apply(filter)} />
    </>
  )

function History({ model }: { model: HistoryScreenModel }) {
  const list = useRef<HTMLDivElement>(null)
  const [shown, setShown] = useState(model.filter)
  // What was asked for begins at the top.
  useEffect(() => {
    if (shown === model.filter) return
    setShown(model.filter)
    list.current?.scrollIntoView()
  }, [shown, model.filter])
  const List = model.edition.inColumns ? ColumnList : ItemList
  if (!model.entries.length) return <NoHistory {...model.edition.empty} narrowed={activeCount(model.filter) > 0} />
  return (
    <PageBody ref={list}>
      <List items={model.entries} id={itemId} gap={12} rowHeight={96} label={t(model.edition.title)}>
        {(item) => (model.edition.card ?? historyCard)(item)}
      </List>
    </PageBody>
  )
}

export const historyCard = (item: HistoryItem, own?: Partial<ComponentProps<typeof HistoryRow>>) => (
  <Card className={styles.card}>
    <HistoryRow item={item} data-key="transactions_item_widget_tap_gesture" {...own} />
  </Card>
)

const NoHistory = ({ title, message, narrowed }: Edition['empty'] & { narrowed: boolean }) =>
  narrowed ? (
    <StateView picture="core/search_empty_large" message={t('core.search.empty')} />
  ) : (
    <StateView
      data-key="transactions_screen_empty_widget"
      picture="transactions/empty_large"
      title={title && t(title)}
      message={t(message)}
    />
  )

const HistorySkeleton = () => (
  <CardsSkeleton cards={times(10, () => [[{ width: 42, height: 42 }, 2, { width: 64, height: 16 }]])} />
)

/** What the member has bought, earned and spent. */
export const historyScreen = (edition: Edition) =>
  defineScreen({
    model: (args: TransactionsListArguments | void) => new HistoryScreenModel(edition, args ?? {}),
    title: edition.title,
    guest: { text: edition.guest, picture: 'transactions/empty_large' },
    kind: edition.inColumns ? 'columns' : 'list',
    keyedBar: edition.keyedBar,
    actions: ListButtons,
    loading: HistorySkeleton,
    body: History,
  })
