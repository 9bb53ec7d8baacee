import { catchError, combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { combine, type DatabaseQuery, equalTo } from '../../core/database/query'
import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { LocationsRepository } from '../locations/locationsRepository'
import { RefuelingRepository } from '../refueling/refuelingRepository'
import { type HistoryItem, historyOf, placeOf, stationOf } from './history'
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

  /**
   * What the member has bought, earned and spent, the newest first: bookings together with the fuel paid in the app.
   * It waits for no station.
   */
  watchHistory(limit?: number): Observable<readonly HistoryItem[]> {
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
        return historyOf(shown, fuelled).slice(0, limit)
      }),
      switchMap((items) => (items.length ? combineLatest(items.map(withStation)) : of(items))),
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

const withStation = (item: HistoryItem): Observable<HistoryItem> =>
  placeOf(item)
    ? of(item)
    : services
        .get(LocationsRepository)
        .watchStation(stationOf(item))
        .pipe(
          startWith(null),
          map((station) => ({ ...item, station })),
        )
