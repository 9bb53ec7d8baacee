import { NoDataError, ToldException } from '../../../core/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { isWallet } from '../describePaymentMethod'
import type { PaymentMethod } from '../paymentMethod'
import { googlePayOf, WorldlineService } from '../worldline/worldlineService'
import { GooglePayService } from './googlePayService'

export interface WalletPaymentRequest {
  method: PaymentMethod
  /** In the currency's smallest unit. */
  amount: number
  currency: string
}

/**
 * Has the member confirm a sum in his wallet, and gives the token that pays it, once. null: he has changed his mind. What
 * has no wallet needs none: undefined.
 */
export async function walletToken({ method, amount, currency }: WalletPaymentRequest) {
  if (!isWallet(method)) return undefined
  // Without its token nothing is to be paid.
  if (method.type?.toUpperCase() !== 'GOOGLE_PAY')
    throw new ToldException(t('payments.errors.unsupported_payment_method_type'))
  const worldline = services.get(WorldlineService)
  const opened = await worldline.openSession(method.merchantId ?? '')
  const google = googlePayOf(await worldline.products(opened))
  if (!google) throw new NoDataError('GooglePay not found in Worldline payment products!')
  const { merchant, context } = opened
  const { gateway, networks } = google
  return services
    .get(GooglePayService)
    .pay({ merchant, gateway, networks, amount, currency, country: context.countryCode })
}
