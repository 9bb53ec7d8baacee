import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { errorText } from '../../core/ui/screens/errorText'
import { networkOf } from './describePaymentMethod'
import type { Offer } from './paymentKind'
import { paymentKind } from './paymentKinds'
import type { PaymentMethod } from './paymentMethod'
import { WorldlineService } from './worldline/worldlineService'

export interface WalletPaymentState {
  ready: boolean
  /** Why it isn't. */
  message: string | null
}

/** Whether the member can pay with it here and now. Never fails. */
export async function checkPaymentMethod(method: PaymentMethod): Promise<WalletPaymentState> {
  const ask = () => services.get(WorldlineService).offerOf(method.merchantId ?? '')
  try {
    return (await isTaken(method, ask))
      ? { ready: true, message: null }
      : { ready: false, message: t('payments.errors.unsupported_payment_method_type') }
  } catch (error) {
    return { ready: false, message: errorText(error) }
  }
}

async function isTaken(method: PaymentMethod, ask: () => Promise<Offer>) {
  const kind = paymentKind(method.type)
  if (kind?.isWallet) return (await kind.networksAt(ask)) !== null
  const network = kind && networkOf(method)
  return !!network && (await ask()).products.some(({ id }) => id === network.product)
}
