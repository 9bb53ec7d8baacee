import { type Module, page } from '../../core/module'
import { link, number, wholeNumber } from '../../core/navigation/link'
import { ExtTransactionsHistoryService } from './extTransactionsHistoryService'
import { transactionDetails, transactionsList } from './routes'
import { Transaction } from './transaction'
import { TransactionsRepository } from './transactionsRepository'

export const transactionsModule: Module = {
  name: 'transactions',
  services(services) {
    services.lazy(TransactionsRepository, () => new TransactionsRepository())
    services.lazy(ExtTransactionsHistoryService, () => new ExtTransactionsHistoryService())
  },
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
