import type { Client } from '../../core/network/apiClient'
import { itemResource } from '../../core/network/resource'
import { PendingRefueling } from './pendingRefueling'

export class RefuelingRepository {
  readonly #pending

  constructor(client: Client = 'platform') {
    this.#pending = itemResource(PendingRefueling, (_: void) => ({
      client,
      path: '/customer-transactions',
      query: { statuses: 'INITIAL,PENDING,AUTHORIZED,UNCOMPLETED' },
      member: true,
      none: [],
      complete: ([first]: readonly unknown[]) => first,
    }))
  }

  watchPendingRefueling() {
    return this.#pending.watch()
  }

  refreshPendingRefueling() {
    return this.#pending.refresh()
  }
}
