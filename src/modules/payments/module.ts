import { type Module, page, sheetPage } from '../../core/module'
import { link, message, text } from '../../core/navigation/link'
import { Payment } from './payment'
import { PaymentMerchant } from './paymentMerchant'
import { PaymentMethod } from './paymentMethod'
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

const screens = () => import('./screens')

export const paymentsModule: Module = {
  name: 'payments',
  models: [PaymentMethod, PaymentMerchant, Payment],
  pages: [
    page(paymentMethodsList, async () => (await screens()).PaymentMethodsScreen),
    page(paymentMethodDetails, async () => (await screens()).PaymentMethodDetailsScreen),
    page(worldlineCardHostedTokenizationAdd, async () => (await screens()).WorldlineCardHostedTokenizationAddScreen),
    page(paymentCharge, async () => (await screens()).PaymentChargeScreen),
    page(paymentChargeFailure, async () => (await screens()).PaymentChargeFailureScreen),
    page(paymentAuthorization, async () => (await screens()).PaymentAuthorizationScreen),
  ],
  sheets: [
    sheetPage(paymentMerchantChoose, async () => (await screens()).paymentMerchantChooseSheet),
    sheetPage(worldlineCardSdkTokenizationAdd, async () => (await screens()).worldlineCardSdkTokenizationAddSheet),
    sheetPage(worldlineDigitalAdd, async () => (await screens()).worldlineDigitalAddSheet),
    sheetPage(paymentMethodNextAction, async () => (await screens()).paymentMethodNextActionSheet),
    sheetPage(paymentMethodChoose, async () => (await screens()).paymentMethodChooseSheet),
  ],
  links: [
    link({ path: '/payment-methods', opens: paymentMethodsList }),
    link({ path: '/payment-methods/*', opens: paymentMethodDetails, args: text('methodId') }),
    // From the bank's page. What has become of the payment, its own page asks the back end.
    message('/payments/return', () => undefined),
  ],
  pendingActions: [
    { key: 'PaymentsActionKey', lasting: true, resume: async () => (await import('./resumePayment')).resumePayment() },
    // What an earlier version has left there, nobody can go on with.
    ...(['GooglePayActionKey', 'PaymentMethodsActionKey'] as const).map((key) => ({ key, resume: async () => null })),
  ],
}
