import { openOutside } from '../../../core/device/openOutside'
import { showQuestion } from '../../../core/dialogs/dialogs'
import { ToldException } from '../../../core/errors'
import { formatMoney } from '../../../core/format/money'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { nameOf } from '../describePaymentMethod'
import { say } from '../edition'
import type { Sum } from '../paymentKind'
import { paymentKind } from '../paymentKinds'
import type { PaymentMethod } from '../paymentMethod'
import { WorldlineService } from '../worldline/worldlineService'

export interface WalletPaymentRequest extends Sum {
  method: PaymentMethod
}

/**
 * Has the member confirm a sum in his wallet, and gives the token that pays it, once. null: he has changed his mind. What
 * has no wallet needs none: undefined.
 */
export async function walletToken({ method, ...sum }: WalletPaymentRequest) {
  const { isWallet, confirm } = paymentKind(method.type) ?? {}
  if (!isWallet) return undefined
  // Without its token nothing is to be paid.
  if (!confirm) throw new ToldException(t('payments.errors.unsupported_payment_method_type'))
  const offer = await services.get(WorldlineService).knownOffer(method.merchantId ?? '')
  const askForTap = () =>
    showQuestion({
      title: say('methods.details.wallet.title', { name: nameOf(method) }),
      message: formatMoney(sum.amount / 100, { currency: sum.currency }),
      confirmLabel: t('core.common.next'),
    })
  return (await openOutside(() => confirm(offer, sum), askForTap)) || null
}
