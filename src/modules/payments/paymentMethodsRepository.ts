import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { PaymentMethod } from './paymentMethod'

export class PaymentMethodsRepository {
  readonly #methods

  constructor(client: Client = 'platform') {
    this.#methods = listResource(PaymentMethod, () => ({
      client,
      path: '/me/payment-service/payment-methods',
      member: true,
    }))
  }

  watchMethods() {
    return this.#methods.watch()
  }

  refreshMethods() {
    return this.#methods.refresh()
  }
}
