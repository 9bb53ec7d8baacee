import { route } from '../../core/navigation/route'
import type { ListFilter, ListFilterSection } from '../../core/ui/filters/listFilter'

export interface TransactionsListArguments {
  customerId?: number
}

export interface TransactionDetailsArguments {
  /** Of a booking; it counts only without an `itemId`. */
  transactionId: number
  /** Of an entry of the history. */
  itemId?: string
}

export const transactionsList = route<TransactionsListArguments | void>('transactionsList', {
  key: 'transactions_screen',
})
export const extMainMenuTransactions = route<TransactionsListArguments | void>('extMainMenuTransactions', {
  key: 'transactions_screen',
})
export const transactionDetails = route<TransactionDetailsArguments>('transactionDetails')
/** Answers as `filter` does. */
export const extTransactionsFilter = route<{ filter: ListFilter }, readonly ListFilterSection[]>(
  'extTransactionsFilter',
  { key: 'filter_screen' },
)
