import { type Module, page, sheetPage } from '../../../core/module'
import { CustomerBackend } from '../../customer/customerBackend'
import { CustomerService } from '../../customer/customerService'
import {
  customerNamesChange,
  customerPasswordChange,
  customerProfile,
  customerProfileCompletion,
} from '../../customer/routes'
import { ExtCustomerService } from './extCustomerService'
import { PartnerGatewayCustomerBackend } from './partnerGatewayCustomerBackend'

const screens = () => import('./screens')

export const extCustomerModule: Module = {
  name: 'ext/customer',
  services(services) {
    services.lazy(CustomerBackend, () => new PartnerGatewayCustomerBackend())
    services.lazy(CustomerService, () => new ExtCustomerService())
  },
  pages: [
    page(customerProfile, async () => (await screens()).ExtCustomerProfileScreen),
    page(customerProfileCompletion, async () => (await screens()).ExtProfileCompletionScreen),
  ],
  sheets: [
    sheetPage(customerNamesChange, async () => (await screens()).extCustomerNamesChangeSheet),
    sheetPage(customerPasswordChange, async () => (await screens()).extCustomerPasswordChangeSheet),
  ],
}
