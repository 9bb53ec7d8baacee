import { map } from 'rxjs'
import type { Client } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { type ItemResource, itemResource, listResource } from '../../core/network/resource'
import { ProductsRepository } from '../../core/reference/products'
import { services } from '../../core/services'
import { PendingRefueling } from './pendingRefueling'
import { RefuelingSettings } from './refuelingSettings'
import { RefuelingTransaction } from './refuelingTransaction'

const ended = new Set<string | null>(['ABORTED', 'FAILED', 'FINISHED', 'CANCELLED'])

export class RefuelingRepository {
  readonly #pending
  readonly #settings
  readonly #transactions
  /** One with what was bought. */
  readonly transaction: ItemResource<RefuelingTransaction, number>

  constructor(client: Client = 'platform') {
    this.#pending = itemResource(PendingRefueling, (_: void) => ({
      client,
      path: '/customer-transactions',
      query: { statuses: 'INITIAL,PENDING,AUTHORIZED,UNCOMPLETED' },
      member: true,
      none: [],
      complete: ([first]: readonly unknown[]) => first,
    }))
    this.#settings = itemResource(RefuelingSettings, (_: void) => ({
      client,
      path: '/config/default-pre-auth-amount-param',
      member: true,
      none: [],
      complete: (preAuthAmount) => ({ preAuthAmount }),
    }))
    this.#transactions = listResource(RefuelingTransaction, () => ({
      client,
      path: '/customer-transactions',
      member: true,
    }))
    this.transaction = itemResource(RefuelingTransaction, (id) => ({
      client,
      path: path`/customer-transactions/${id}`,
      member: true,
      complete: withProductName,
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

  watchSettings() {
    return this.#settings.watch()
  }

  refreshSettings() {
    return this.#settings.refresh()
  }
}

async function withProductName(answer: { productCode?: string | null }) {
  const { productCode = null } = answer
  if (!productCode) return answer
  // Without its name the code does.
  const product = await services
    .get(ProductsRepository)
    .product.fresh(productCode)
    .catch(() => null)
  return { ...answer, productName: product?.name }
}
