import { type Module, page } from '../../core/module'
import { link, number, wholeNumber } from '../../core/navigation/link'
import { transactionDetails, transactionsList } from './routes'
import { Transaction } from './transaction'

export const transactionsModule: Module = {
  name: 'transactions',
  models: [Transaction],
  pages: [
    page(transactionsList, async () => (await import('./TransactionsScreen')).TransactionsScreen),
    page(
      transactionDetails,
      async () => (await import('./details/PlatformTransactionDetailsView')).PlatformTransactionDetailsView,
    ),
  ],
  links: [
    link({
      path: '/transactions',
      opens: transactionsList,
      args: ({ query }) => ({ customerId: wholeNumber(query.get('customerId')) }),
    }),
    link({ path: '/transactions/*', opens: transactionDetails, args: number('transactionId') }),
  ],
}
