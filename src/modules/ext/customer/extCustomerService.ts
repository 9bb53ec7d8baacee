import type { Customer } from '../../customer/customer'
import { CustomerService } from '../../customer/customerService'
import { brandCompletion } from '../../customer/profileCompletion'

export class ExtCustomerService extends CustomerService {
  override readonly texts = 'ext.customer'
  override readonly completesForm = false

  override profileCompletion(customer: Customer, extra: boolean) {
    return brandCompletion(customer, extra)
  }
}
