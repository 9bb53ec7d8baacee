import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { errorText } from '../../core/ui/screens/errorText'
import type { PaymentMethod } from './paymentMethod'
import { ApplePayService } from './wallets/applePayService'
import { GooglePayService } from './wallets/googlePayService'
import { productOf, providerProducts, WorldlineService } from './worldline/worldlineService'

export interface WalletPaymentState {
  ready: boolean
  /** Why it isn't. */
  message: string | null
}

/** Whether the member can pay with it here and now. Never fails. */
export async function checkPaymentMethod({ type, identifier, merchantId }: PaymentMethod): Promise<WalletPaymentState> {
  const unsupported = { ready: false, message: t('payments.errors.unsupported_payment_method_type') }
  const isCard = type?.toUpperCase() === 'CARD'
  const wanted = productOf(isCard ? identifier : type)
  if (!wanted) return unsupported
  // One that was connected in another app.
  if (wanted === providerProducts.APPLE_PAY && !(await services.get(ApplePayService).isAvailable())) return unsupported
  try {
    const worldline = services.get(WorldlineService)
    const opened = await worldline.openSession(merchantId ?? '')
    const product = (await worldline.products(opened)).find(({ id }) => id === wanted)
    if (!product) return unsupported
    const { networks } = product.paymentProduct320SpecificData ?? {}
    if (!networks || (await services.get(GooglePayService).isAvailable(opened.merchant, networks)))
      return { ready: true, message: null }
    return unsupported
  } catch (error) {
    return { ready: false, message: errorText(error) }
  }
}
