import { showQuestion } from '../../../core/dialogs/dialogs'
import { NoDataError, ToldException } from '../../../core/errors'
import { formatMoney } from '../../../core/format/money'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { isWallet, nameOf } from '../describePaymentMethod'
import { say } from '../edition'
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
  const offer = await services.get(WorldlineService).knownOffer(method.merchantId ?? '')
  const google = googlePayOf(offer.products)
  if (!google) throw new NoDataError('GooglePay not found in Worldline payment products!')
  const { merchant, countryCode: country } = offer
  const { gateway, networks } = google
  if (!(await isJustTapped(method, { amount, currency }))) return null
  return services.get(GooglePayService).pay({ merchant, gateway, networks, amount, currency, country })
}

/** A browser shows a wallet only within seconds of a tap. With poor reception these are over: the member taps once more. */
async function isJustTapped(method: PaymentMethod, { amount, currency }: Omit<WalletPaymentRequest, 'method'>) {
  if (navigator.userActivation?.isActive !== false) return true
  return showQuestion({
    title: say('methods.details.wallet.title', { name: nameOf(method) }),
    message: formatMoney(amount / 100, { currency }),
    confirmLabel: t('core.common.next'),
  })
}
