import { MediaPickerService } from '../../core/device/mediaPicker'
import { type Module, page, sheetPage } from '../../core/module'
import { link, type Target } from '../../core/navigation/link'
import { services } from '../../core/services'
import { Customer, CustomerAvatar } from './customer'
import { CustomerBackend } from './customerBackend'
import { CustomerService } from './customerService'
import { customerAddressChoose, customerProfile, customerRecognitionSchemaTier } from './routes'
import { VyrCustomerRecognitionSchemaTierDatabaseModel } from './tiers'

export const customerModule: Module = {
  name: 'customer',
  services(services) {
    services.lazy(CustomerBackend, () => new CustomerBackend())
    services.lazy(CustomerService, () => new CustomerService())
  },
  models: [Customer, CustomerAvatar, VyrCustomerRecognitionSchemaTierDatabaseModel],
  pages: [
    page(
      customerRecognitionSchemaTier,
      async () => (await import('./RecognitionSchemaTierScreen')).RecognitionSchemaTierScreen,
    ),
  ],
  sheets: [sheetPage(customerAddressChoose, async () => (await import('./addressChooseSheet')).addressChooseSheet)],
  links: [link({ path: '/member-profile', opens: customerProfile })],
  pendingActions: [
    {
      key: 'MediaPickerActionKey',
      async resume() {
        const photo = await services.get(MediaPickerService).restorePendingPick('customer_avatar')
        return photo && { opens: customerProfile as Target['opens'], args: { photo } }
      },
    },
  ],
}
