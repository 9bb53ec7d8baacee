import { firstValueFrom } from 'rxjs'
import { logger } from '../../core/device/logger'
import { showErrorDialog, showSuccessSheet } from '../../core/dialogs/dialogs'
import { ToldException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { nameOf } from './describePaymentMethod'
import { say } from './edition'
import { paymentKind } from './paymentKinds'
import { type PaymentMethodAddResult, PaymentsRepository } from './paymentsRepository'
import { paymentMerchantChoose, paymentMethodNextAction } from './routes'

const log = logger('PaymentProvidersService')

/** The way to a new card or wallet: what kind of it, then its own form. Never fails. */
export async function addPaymentMethod() {
  const navigation = services.get(NavigationService)
  const chosen = await navigation.showSheet(paymentMerchantChoose, {})
  if (!chosen) return
  const { merchant, type } = chosen
  const kind = merchant.type === 'WORLDLINE' ? paymentKind(type) : undefined
  if (kind) return void kind.add(merchant.merchantId)
  const problem = merchant.type === 'WORLDLINE' ? 'unsupported_payment_method_type' : 'unsupported_merchant'
  const source = { type: 'Payment tokenization' }
  showErrorDialog(new ToldException(t(`payments.errors.${problem}`)), { source })
}

/** A method has been added: it can be used at once, or the member's bank wants to know more. */
export async function endAdd({ id, nextActionType, nextActionUrl }: PaymentMethodAddResult) {
  const stored = firstValueFrom(services.get(PaymentsRepository).method.watch(id))
  const method = await stored.catch((error) => log.warning(`Nothing known of the new method: ${error}`))
  if (nextActionType || (method && method.status !== 'ACTIVE')) {
    const args = { methodId: id, nextActionType: nextActionType ?? '', nextActionUrl: nextActionUrl ?? undefined }
    return services.get(NavigationService).showSheet(paymentMethodNextAction, args)
  }
  return sayAdded(method ? nameOf(method) : '')
}

export const sayAdded = (name: string) => showSuccessSheet(say('methods.add.success', { name }))
