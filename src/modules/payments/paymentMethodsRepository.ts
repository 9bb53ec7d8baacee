import { switchMap } from 'rxjs'
import { DeviceInfoService } from '../../core/device/deviceInfo'
import type { Client } from '../../core/network/apiClient'
import { listResource } from '../../core/network/resource'
import { services } from '../../core/services'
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

  /** Those that the member can pay with on this phone. */
  watchMethods() {
    return this.#methods.watch().pipe(
      switchMap(async (all) => {
        const types = await enabledPaymentTypes()
        return all.filter(({ type, status }) => status === 'ACTIVE' && types.includes(type?.toUpperCase() ?? ''))
      }),
    )
  }

  refreshMethods() {
    return this.#methods.refresh()
  }
}

const enabledPaymentTypes = async () =>
  (await services.get(DeviceInfoService).hasHuaweiServices()) ? ['CARD'] : ['CARD', 'GOOGLE_PAY']
