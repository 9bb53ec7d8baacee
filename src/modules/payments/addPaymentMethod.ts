import { firstValueFrom } from 'rxjs'
import { CardTokenizationConfig } from '../../core/configuration'
import { logger } from '../../core/device/logger'
import { showErrorDialog, showSuccessSheet } from '../../core/dialogs/dialogs'
import { ToldException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { nameOf } from './describePaymentMethod'
import { say } from './edition'
import { type PaymentMethodAddResult, PaymentsRepository } from './paymentsRepository'
import {
  paymentMerchantChoose,
  paymentMethodNextAction,
  worldlineCardHostedTokenizationAdd,
  worldlineCardSdkTokenizationAdd,
  worldlineDigitalAdd,
} from './routes'

const log = logger('PaymentProvidersService')
const refuse = (why: string) => showErrorDialog(new ToldException(why), { source: { type: 'Payment tokenization' } })

/** The way to a new card or wallet: what kind of it, then its own form. Never fails. */
export async function addPaymentMethod() {
  const navigation = services.get(NavigationService)
  const chosen = await navigation.showSheet(paymentMerchantChoose, {})
  if (!chosen) return
  const { merchant, type } = chosen
  const { merchantId } = merchant
  if (merchant.type !== 'WORLDLINE') refuse(t('payments.errors.unsupported_merchant'))
  else if (type === 'APPLE_PAY' || type === 'GOOGLE_PAY')
    navigation.showSheet(worldlineDigitalAdd, { type, merchantId })
  else if (type !== 'CARD') refuse(t('payments.errors.unsupported_payment_method_type'))
  else if (services.get(CardTokenizationConfig).mode === 'sdk')
    navigation.showSheet(worldlineCardSdkTokenizationAdd, { merchantId })
  else navigation.pushNamed(worldlineCardHostedTokenizationAdd, { merchantId })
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
