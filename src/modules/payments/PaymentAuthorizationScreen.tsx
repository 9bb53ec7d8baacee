import type { Close } from '../../core/ui/screens/sheet'
import { statusScreen } from '../../core/ui/screens/statusScreen'
import { bankStatus } from './bankStatus'
import { edition, keyOf, say } from './edition'
import { isDeclined, type Payment } from './payment'
import { PaymentStatusModel } from './paymentStatusModel'
import type { PaymentPendingAction } from './pendingAction'
import type { PaymentAuthorizationArguments } from './routes'

/** Waits until the money for a tank is set aside. Whoever opened it reads from the payment what has become of it. */
export class PaymentAuthorizationScreenModel extends PaymentStatusModel {
  readonly #args: PaymentAuthorizationArguments
  readonly #close: Close<void>

  constructor(args: PaymentAuthorizationArguments, close: Close<void>) {
    super(args)
    this.#args = args
    this.#close = close
  }

  get isAtPump() {
    return this.#args.operationType === 'RefuelingAtPump'
  }

  protected get note(): PaymentPendingAction {
    const { paymentId, transactionId, transactionName } = this.payment!
    return {
      id: 'PaymentsAuthorizationAction',
      type: this.#args.operationType,
      paymentId,
      transactionId: transactionId ?? undefined,
      transactionName: transactionName ?? undefined,
    }
  }

  protected end(payment: Payment) {
    const isOver = isDeclined(payment) || ['AUTHORIZED', 'NOT_AUTHORIZED'].includes(payment.status ?? '')
    if (isOver) this.#close()
    return isOver
  }
}

const keys = { picture: 'payment_image', progress: 'processing_animation' }

export const PaymentAuthorizationScreen = statusScreen<PaymentAuthorizationScreenModel, PaymentAuthorizationArguments>({
  model: (args, close) => new PaymentAuthorizationScreenModel(args, close),
  states: [
    bankStatus,
    {
      test: ({ isAtPump }) => isAtPump && edition().looksLikePump,
      picture: 'ext/refueling_logo',
      notice: { text: 'ext.refueling.at_pump.status.pump_warning', look: 'warning' },
      keys,
      title: 'ext.refueling.at_pump.status.payment_authorization.title',
      message: 'ext.refueling.at_pump.status.payment_authorization.message',
      progress: 'ext.refueling.at_pump.status.payment_authorization.progress',
    },
    {
      test: () => true,
      picture: 'payments/payment',
      keys,
      title: () => say('authorization.title'),
      message: () => say('authorization.message'),
      progress: keyOf('authorization.progress'),
      film: () => (edition().isAnimated ? 'payments/processing' : null),
    },
  ],
})
