import { PreferencesService } from '../../core/device/storage'
import { type Module, sheetPage } from '../../core/module'
import { link, message, text } from '../../core/navigation/link'
import { services } from '../../core/services'
import { Payment } from './payment'
import { PaymentMerchant } from './paymentMerchant'
import { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { paymentMethodChoose, paymentMethodDetails, paymentMethodsList } from './routes'

export const paymentsModule: Module = {
  name: 'payments',
  services: (services) => services.lazy(PaymentsRepository, () => new PaymentsRepository()),
  models: [PaymentMethod, PaymentMerchant, Payment],
  sheets: [
    sheetPage(paymentMethodChoose, async () => (await import('./paymentMethodChooseSheet')).paymentMethodChooseSheet),
  ],
  links: [
    link({ path: '/payment-methods', opens: paymentMethodsList }),
    link({ path: '/payment-methods/*', opens: paymentMethodDetails, args: text('methodId') }),
    // The member has come back by himself: nothing is left to go on with after a restart.
    message('/payments/return', () => {
      const preferences = services.get(PreferencesService)
      for (const key of ['PaymentsActionKey', 'PaymentMethodsActionKey'] as const)
        preferences.set(key, null).catch(() => undefined)
    }),
  ],
}
