import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { statusScreen } from '../../core/ui/screens/statusScreen'
import { type PaymentChargeFailureArguments, paymentCharge, paymentMethodChoose } from './routes'

const reasons = {
  EXPIRED_CARD: 'payments.errors.declines.expired_card',
  CURRENCY_NOT_SUPPORTED: 'payments.errors.declines.currency_not_supported',
  INSUFFICIENT_FUNDS: 'payments.errors.declines.insufficient_funds',
  INVALID_AMOUNT: 'payments.errors.declines.invalid_amount',
  AMOUNT_TOO_SMALL: 'payments.errors.declines.amount_to_small',
  AMOUNT_TOO_LARGE: 'payments.errors.declines.amount_to_large',
  AUTHENTICATION_FAILURE: 'payments.errors.declines.authentication_failure',
  GENERIC_DECLINE: 'payments.errors.declines.generic',
} as const

class PaymentChargeFailureScreenModel extends VyrScreenModel {
  readonly #args: PaymentChargeFailureArguments
  readonly close: Close<boolean>

  constructor(args: PaymentChargeFailureArguments, close: Close<boolean>) {
    super()
    this.#args = args
    this.close = close
  }

  override get analyticsItem() {
    return { type: 'Payment', value: this.#args.paymentId ?? '' }
  }

  get message() {
    const reason = reasons[this.#args.declineReason as keyof typeof reasons]
    const lines = [t('payments.charge.failure.message'), ...(reason ? t(reason).split('\n') : [])]
    // One reason begins with the same words.
    return [...new Set(lines)].join('\n')
  }

  async changePaymentMethod() {
    const { chargeData, successMessage } = this.#args
    const navigation = services.get(NavigationService)
    const chosen = await navigation.showSheet(paymentMethodChoose, { selected: chargeData.paymentMethodId })
    if (!chosen || this.isDisposed) return
    const newCharge = { ...chargeData, paymentMethodId: chosen.methodId }
    await navigation.replaceNamed(paymentCharge, { chargeData: newCharge, again: true, successMessage })
  }
}

export const PaymentChargeFailureScreen = statusScreen<
  PaymentChargeFailureScreenModel,
  PaymentChargeFailureArguments,
  boolean
>({
  model: (args, close) => new PaymentChargeFailureScreenModel(args, close),
  feedback: 'error',
  states: [
    {
      test: () => true,
      picture: { animation: 'core/error_small' },
      keys: { picture: 'error_animation' },
      title: 'payments.charge.failure.title',
      message: (model) => model.message,
      buttons: [
        {
          name: 'change_payment_method_button',
          label: 'payments.charge.failure.change_payment_method',
          onClick: (model) => model.changePaymentMethod(),
        },
        {
          name: 'cancel_button',
          label: 'payments.charge.failure.cancel',
          onClick: (model) => model.close(false),
        },
      ],
    },
  ],
})
