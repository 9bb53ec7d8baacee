import type { Module } from '../../core/module'
import { link, number, wholeNumber } from '../../core/navigation/link'
import { transactionDetails, transactionsList } from './routes'

export const transactionsModule: Module = {
  name: 'transactions',
  links: [
    link({
      path: '/transactions',
      opens: transactionsList,
      args: ({ query }) => ({ customerId: wholeNumber(query.get('customerId')) }),
    }),
    link({ path: '/transactions/*', opens: transactionDetails, args: number('transactionId') }),
  ],
}
