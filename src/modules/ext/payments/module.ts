import type { Module } from '../../../core/module'
import { PaymentsEdition } from '../../payments/edition'

export const extPaymentsModule: Module = {
  name: 'ext/payments',
  services: (services) =>
    services.lazy(
      PaymentsEdition,
      () =>
        new PaymentsEdition({
          words: 'ext.payments',
          change: 'ext.payments.methods.picker.change',
          usualFirst: true,
          looksLikePump: true,
          isAnimated: false,
          cardWords: 'ext.worldline',
          asksAll: true,
          itemType: 'PaymentMethod',
          keysAll: true,
        }),
    ),
}
