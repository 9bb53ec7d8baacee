import type { Observable } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { combine, type DatabaseQuery, equalTo } from '../../core/database/query'
import type { Client } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { type ItemResource, itemResource, listResource } from '../../core/network/resource'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { Transaction } from './transaction'

/** What the programme has booked for the member. */
export class TransactionsRepository {
  readonly #transactions
  /** One with all that is known of it. */
  readonly transaction: ItemResource<Transaction, number>

  constructor(client: Client = 'platform') {
    this.#transactions = listResource(Transaction, () => ({
      client,
      path: '/me/transactions',
      member: true,
      furtherQuery: displayedTypes,
      complete: async (answer) => (answer as readonly Coded[]).map(await naming()),
    }))
    this.transaction = itemResource(Transaction, (id) => ({
      client,
      path: path`/me/transactions/${id}`,
      member: true,
      complete: async (answer) => (await naming())(answer as Coded),
    }))
  }

  watchTransactions(): Observable<readonly Transaction[]> {
    return this.#transactions.watch()
  }

  refresh() {
    return this.#transactions.refresh()
  }

  /** The bookings of a member, or else of whoever is logged in. */
  async countForCustomer(customerId?: number, query?: DatabaseQuery<Transaction>) {
    await this.#transactions.refreshIfOld()
    const id = customerId ?? (await services.get(CustomerService).storedCustomer())?.id
    const own = id === undefined ? null : { filter: equalTo('customerId', id) }
    return services.get(DatabaseService).countQuery(Transaction, combine(query, own))
  }

  /** After a booking. Never fails. */
  rereadTransactions() {
    return this.#transactions.reread()
  }
}

async function displayedTypes(): Promise<Record<string, string>> {
  const types = await services.get(ParametersService).get('VYR_DISPLAYED_TRANSACTION_TYPES')
  return types.length ? { transactionTypes: types.join() } : {}
}

interface Coded {
  type?: string
  typeName?: string
  status?: string
  statusName?: string
}

/** Without the dictionaries the back end's own names do. */
async function naming() {
  const { dictionary } = services.get(DictionariesRepository)
  const [types, statuses] = await Promise.all(
    ['TRANSACTION_TYPES', 'TRANSACTION_STATUSES'].map((code) => dictionary.fresh(code).catch(() => null)),
  )
  return (one: Coded) => ({
    ...one,
    typeName: types?.nameOf(one.type ?? null) ?? one.typeName,
    statusName: statuses?.nameOf(one.status ?? null) ?? one.statusName,
  })
}
