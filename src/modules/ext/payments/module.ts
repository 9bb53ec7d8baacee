import type { Module } from '../../../core/module'
import { PaymentsEdition } from '../../payments/edition'

export const extPaymentsModule: Module = {
  name: 'ext/payments',
  services: (services) => services.lazy(PaymentsEdition, () => new PaymentsEdition('ext.payments')),
}
