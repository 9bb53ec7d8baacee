import { type Module, page } from '../../../core/module'
import { extRefuelingReceipt } from '../../refueling/routes'
import {
  extMainMenuTransactions,
  extTransactionsFilter,
  transactionDetails,
  transactionsList,
} from '../../transactions/routes'

const list = async () => (await import('./ExtTransactionsScreen')).ExtTransactionsScreen

const screens = () => import('./screens')

export const extTransactionsModule: Module = {
  name: 'ext/transactions',
  pages: [
    page(transactionsList, list),
    page(extMainMenuTransactions, list),
    page(extTransactionsFilter, async () => (await import('../../../core/ui/filters/FilterScreen')).FilterScreen),
    page(transactionDetails, async () => (await screens()).TransactionDetailsScreen),
    page(extRefuelingReceipt, async () => (await screens()).ExtRefuelingReceiptScreen),
  ],
}
