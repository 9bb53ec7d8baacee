import { catchError, combineLatest, map, type Observable, of } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { combine, type DatabaseQuery, equalTo } from '../../core/database/query'
import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { RefuelingRepository } from '../refueling/refuelingRepository'
import { type HistoryItem, historyOf } from './history'
import { Transaction } from './transaction'

type Named = { type?: string; typeName?: string }

export class TransactionsRepository {
  readonly #transactions

  constructor(client: Client = 'platform') {
    this.#transactions = listResource(Transaction, () => ({
      client,
      path: '/me/transactions',
      member: true,
      async complete(answer) {
        // Without the dictionary the platform's own names do.
        const names = await services
          .get(DictionariesRepository)
          .dictionary.fresh('TRANSACTION_TYPES')
          .catch(() => null)
        return (answer as readonly Named[]).map((one) => ({
          ...one,
          typeName: names?.nameOf(one.type ?? null) ?? one.typeName,
        }))
      },
    }))
  }

  /** What the member has bought, earned and spent, the newest first: bookings together with the fuel paid in the app. */
  watchHistory(): Observable<readonly HistoryItem[]> {
    return combineLatest([
      this.#transactions.watch(),
      services
        .get(RefuelingRepository)
        .watchEnded()
        .pipe(catchError(() => of([]))),
      services.get(ParametersService).watch('VYR_DISPLAYED_TRANSACTION_TYPES'),
    ]).pipe(
      map(([booked, fuelled, types]) => {
        const shown = types.length ? booked.filter(({ type }) => types.includes(type ?? '')) : booked
        return historyOf(shown, fuelled)
      }),
    )
  }

  /** The bookings of a member, or else of whoever is logged in. */
  async countForCustomer(customerId?: number, query?: DatabaseQuery<Transaction>) {
    await this.#transactions.refreshIfOld()
    const id = customerId ?? (await services.get(CustomerService).storedCustomer())?.id
    const own = id === undefined ? null : { filter: equalTo('customerId', id) }
    return services.get(DatabaseService).countQuery(Transaction, combine(query, own))
  }

  refreshHistory() {
    return Promise.all([this.#transactions.refresh(), services.get(RefuelingRepository).refreshTransactions()])
  }

  /** After a booking. Never fails. */
  rereadTransactions() {
    return this.#transactions.reread()
  }
}
