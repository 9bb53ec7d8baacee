import type { Module } from '../../core/module'
import { link } from '../../core/navigation/link'
import { Customer, CustomerAvatar } from './customer'
import { CustomerBackend } from './customerBackend'
import { CustomerService } from './customerService'
import { customerProfile } from './routes'
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from './tiers'

export const customerModule: Module = {
  name: 'customer',
  services(services) {
    services.lazy(CustomerBackend, () => new CustomerBackend())
    services.lazy(CustomerService, () => new CustomerService())
  },
  models: [Customer, CustomerAvatar, VyrCustomerRecognitionSchemaTierDatabaseModel],
  links: [link({ path: '/member-profile', opens: customerProfile })],
}
