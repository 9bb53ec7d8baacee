import { route } from '../../core/navigation/route'

export interface TransactionsListArguments {
  customerId?: number
}

export const transactionsList = route<TransactionsListArguments | void>('transactionsList')
export const extMainMenuTransactions = route<TransactionsListArguments | void>('extMainMenuTransactions')
export const transactionDetails = route<{ transactionId: number; itemId?: string }>('transactionDetails')
