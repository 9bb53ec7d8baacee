import { type Module, page, sheetPage } from '../../core/module'
import { link, message, text } from '../../core/navigation/link'
import { ApplePayService } from './applePayService'
import { PaymentsEdition } from './edition'
import { GooglePayService } from './googlePayService'
import { Payment } from './payment'
import { PaymentMerchant } from './paymentMerchant'
import { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { chargePendingAction } from './resumePayment'
import {
  paymentAuthorization,
  paymentCharge,
  paymentChargeFailure,
  paymentMerchantChoose,
  paymentMethodChoose,
  paymentMethodDetails,
  paymentMethodNextAction,
  paymentMethodsList,
  worldlineCardHostedTokenizationAdd,
  worldlineCardSdkTokenizationAdd,
  worldlineDigitalAdd,
} from './routes'
import { WorldlineService } from './worldlineService'

export const paymentsModule: Module = {
  name: 'payments',
  services(services) {
    services.lazy(PaymentsRepository, () => new PaymentsRepository())
    services.lazy(PaymentsEdition, () => new PaymentsEdition('payments'))
    services.lazy(WorldlineService, () => new WorldlineService())
    services.lazy(GooglePayService, () => new GooglePayService())
    services.lazy(ApplePayService, () => new ApplePayService())
  },
  models: [PaymentMethod, PaymentMerchant, Payment],
  pages: [
    page(paymentMethodsList, async () => (await import('./PaymentMethodsScreen')).PaymentMethodsScreen),
    page(paymentMethodDetails, async () => (await import('./PaymentMethodDetailsScreen')).PaymentMethodDetailsScreen),
    page(
      worldlineCardHostedTokenizationAdd,
      async () => (await import('./WorldlineCardHostedTokenizationAddScreen')).WorldlineCardHostedTokenizationAddScreen,
    ),
    page(paymentCharge, async () => (await import('./PaymentChargeScreen')).PaymentChargeScreen),
    page(paymentChargeFailure, async () => (await import('./PaymentChargeFailureScreen')).PaymentChargeFailureScreen),
    page(paymentAuthorization, async () => (await import('./PaymentAuthorizationScreen')).PaymentAuthorizationScreen),
  ],
  sheets: [
    sheetPage(
      paymentMerchantChoose,
      async () => (await import('./paymentMerchantChooseSheet')).paymentMerchantChooseSheet,
    ),
    sheetPage(
      worldlineCardSdkTokenizationAdd,
      async () => (await import('./worldlineCardSdkTokenizationAddSheet')).worldlineCardSdkTokenizationAddSheet,
    ),
    sheetPage(worldlineDigitalAdd, async () => (await import('./worldlineDigitalAddSheet')).worldlineDigitalAddSheet),
    sheetPage(
      paymentMethodNextAction,
      async () => (await import('./paymentMethodNextActionSheet')).paymentMethodNextActionSheet,
    ),
    sheetPage(paymentMethodChoose, async () => (await import('./paymentMethodChooseSheet')).paymentMethodChooseSheet),
  ],
  links: [
    link({ path: '/payment-methods', opens: paymentMethodsList }),
    link({ path: '/payment-methods/*', opens: paymentMethodDetails, args: text('methodId') }),
    // From the bank's page. What has become of the payment, its own page asks the back end.
    message('/payments/return', () => undefined),
  ],
  pendingActions: [
    chargePendingAction,
    // What an earlier version has left there, nobody can go on with.
    ...(['GooglePayActionKey', 'PaymentMethodsActionKey'] as const).map((key) => ({ key, resume: async () => null })),
  ],
}
