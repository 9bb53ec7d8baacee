import { map } from 'rxjs'
import type { Client } from '../../core/network/apiClient'
import { itemResource, listResource } from '../../core/network/resource'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingTransaction } from './refuelingTransaction'

const ended = new Set<string | null>(['ABORTED', 'FAILED', 'FINISHED', 'CANCELLED'])

export class RefuelingRepository {
  readonly #pending
  readonly #transactions

  constructor(client: Client = 'platform') {
    this.#pending = itemResource(PendingRefueling, (_: void) => ({
      client,
      path: '/customer-transactions',
      query: { statuses: 'INITIAL,PENDING,AUTHORIZED,UNCOMPLETED' },
      member: true,
      none: [],
      complete: ([first]: readonly unknown[]) => first,
    }))
    this.#transactions = listResource(RefuelingTransaction, () => ({
      client,
      path: '/customer-transactions',
      member: true,
    }))
  }

  /** Those of the history: whatever has ended, well or not. */
  watchEnded() {
    return this.#transactions.watch().pipe(map((all) => all.filter(({ status }) => ended.has(status))))
  }

  refreshTransactions() {
    return this.#transactions.refresh()
  }

  watchPendingRefueling() {
    return this.#pending.watch()
  }

  refreshPendingRefueling() {
    return this.#pending.refresh()
  }
}
