import { services } from '../../../core/services'
import { cardNetworks } from '../card'
import type { PaymentKind } from '../paymentKind'
import { addWallet } from './addWallet'
import { ApplePayService } from './applePayService'

export const applePay: PaymentKind = {
  label: 'payments.merchants.type.apple_pay',
  name: 'payments.methods.type.apple_pay',
  picture: 'apple/pay_icon',
  isWallet: true,
  isOffered: async () => false,
  setUp: (products) => products.find(({ id }) => id === 302)?.paymentProduct302SpecificData,
  networksAt: async () => ((await services.get(ApplePayService).isAvailable()) ? Object.keys(cardNetworks) : null),
  add: addWallet('APPLE_PAY'),
}
