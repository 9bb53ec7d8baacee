import { route } from '../../core/navigation/route'
import type { ListFilter, ListFilterSection } from '../../core/ui/filters/listFilter'

export interface TransactionsListArguments {
  customerId?: number
}

export const transactionsList = route<TransactionsListArguments | void>('transactionsList')
export const extMainMenuTransactions = route<TransactionsListArguments | void>('extMainMenuTransactions', {
  key: 'transactions_screen',
})
export const transactionDetails = route<{ transactionId: number; itemId?: string }>('transactionDetails')
/** Answers as `filter` does. */
export const extTransactionsFilter = route<{ filter: ListFilter }, readonly ListFilterSection[]>(
  'extTransactionsFilter',
  { key: 'filter_screen' },
)
