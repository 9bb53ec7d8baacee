import { firstValueFrom, map } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { dictionaryOptions, partnerOptions } from '../../core/reference/filterOptions'
import { services } from '../../core/services'
import { dateSection } from '../../core/ui/filters/dateSection'
import { optionsSection } from '../../core/ui/filters/optionsSection'
import { sortSection } from '../../core/ui/filters/sortSection'
import { datedLabel, fits, type SearchSource } from '../../core/ui/lists/searchSource'
import type { HistoryItem } from './history'
import { historyCard, historyScreen } from './historyScreen'
import { transactionDetails } from './routes'
import type { Transaction } from './transaction'
import { TransactionsRepository } from './transactionsRepository'

const repository = () => services.get(TransactionsRepository)
const itemOf = (transaction: Transaction) => ({ transaction, refueling: null })

/** Of these types, the money goes out. */
const outgoing = ['BR', 'SR']
const bookingCard = (item: HistoryItem, name?: string) => {
  const { transactionId, type, typeName, totalValue } = item.transaction!
  const money = totalValue ?? 0
  return historyCard(item, {
    title: typeName ?? '',
    money: money > 0 && outgoing.includes(type ?? '') ? -money : money,
    showsNothing: true,
    name,
    about: transactionId,
  })
}

const transactionsSearch: SearchSource<Transaction> = {
  key: 'TransactionsSearch',
  title: 'transactions.list.search.title',
  search: (text) =>
    repository()
      .watchDisplayed({ sort: [['date', 'desc']] })
      .pipe(map((all) => all.filter(fits(text)))),
  refresh: () => repository().refresh(),
  id: ({ transactionId }) => transactionId,
  label: ({ typeName, date }) => datedLabel(typeName, date),
  open: ({ transactionId }) => services.get(NavigationService).pushNamed(transactionDetails, { transactionId }),
  card: (found) => bookingCard(itemOf(found), 'transactions_search_item_tap'),
}

/** The platform's own: bookings alone. */
export const TransactionsScreen = historyScreen({
  title: 'transactions.list.title',
  guest: 'transactions.list.guest',
  empty: { message: 'transactions.list.empty' },
  inColumns: true,
  watch: (query, customerId) =>
    repository()
      .watchDisplayed(query, customerId)
      .pipe(map((all) => all.map(itemOf))),
  refresh: () => repository().refresh(),
  search: transactionsSearch,
  card: (item) => bookingCard(item),
  filter: (customerId) => ({
    name: 'TransactionsFilter',
    sections: [
      sortSection('TransactionsSorts', 'transactions.list.filters.sorts.title', [
        {
          label: 'transactions.list.filters.sorts.defaults',
          sort: [
            ['date', 'desc'],
            ['transactionId', 'desc'],
          ],
        },
        { label: 'transactions.list.filters.sorts.date_asc', sort: [['date', 'asc']] },
        { label: 'transactions.list.filters.sorts.date_desc', sort: [['date', 'desc']] },
        {
          label: 'transactions.list.filters.sorts.partner_asc',
          sort: [
            ['partnerName', 'asc'],
            ['transactionId', 'desc'],
          ],
        },
        {
          label: 'transactions.list.filters.sorts.partner_desc',
          sort: [
            ['partnerName', 'desc'],
            ['transactionId', 'desc'],
          ],
        },
      ]),
      dateSection('TransactionsDateFilter', 'transactions.list.filters.date.title'),
      optionsSection({
        name: 'TransactionsPartnerFilter',
        title: 'transactions.list.filters.partner.title',
        property: 'partner',
        options: () => partnerOptions(repository().watchDisplayed(undefined, customerId), ({ partner }) => partner),
      }),
      optionsSection({
        name: 'TransactionsTypeFilter',
        title: 'transactions.list.filters.type.title',
        property: 'type',
        options: () =>
          dictionaryOptions(
            'TRANSACTION_TYPES',
            repository().watchDisplayed(undefined, customerId),
            ({ type }) => type,
          ),
      }),
    ],
    // The phone has only the member's own, and each choice would fetch the others anew.
    count:
      customerId === undefined
        ? async (query) => (await firstValueFrom(repository().watchDisplayed(query))).length
        : undefined,
  }),
})
