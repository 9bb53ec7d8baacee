import { Phone } from '../../core/device/phone'
import { NoDataError } from '../../core/errors'
import { services } from '../../core/services'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { openNextAction } from './openNextAction'
import { awaitsBank, type Payment } from './payment'
import { PaymentsRepository } from './paymentsRepository'
import { forgetPayment, notePayment, type PaymentPendingAction } from './pendingAction'

/** Follows a payment until it is decided. In between, the member's bank may want to ask him. */
export abstract class PaymentStatusModel extends VyrScreenModel {
  /** The page says at once that it waits. */
  override busy = false
  payment: Payment | null = null
  protected paymentId: string | undefined
  #bankAsked: boolean
  #looking: Promise<void> | undefined

  constructor({ paymentId, resumedAction }: { paymentId?: string; resumedAction?: PaymentPendingAction }) {
    super()
    this.paymentId = paymentId
    // Back from there, he isn't sent to his bank again unasked.
    this.#bankAsked = !!resumedAction
    this.follow({
      ask: () => this.look(),
      every: 2000,
      isDecided: () => !this.paymentId || !!this.error,
    })
  }

  override get analyticsItem() {
    return { type: 'Payment', value: this.paymentId ?? '' }
  }

  get awaitsBank() {
    return !!this.payment && awaitsBank(this.payment)
  }

  /** What the phone keeps until the payment is decided. */
  protected abstract get note(): PaymentPendingAction

  /** What is paid for, as far as that is known. */
  protected get transactionId() {
    return this.payment?.transactionId
  }

  /** It tells how the payment stood before what this page has begun. */
  protected isOld(_: Payment) {
    return false
  }

  /** Leads on if the payment is decided, and says whether it is. */
  protected abstract end(payment: Payment): boolean

  /** One question at a time, whoever asks. */
  protected look() {
    this.#looking ??= this.#look().finally(() => {
      this.#looking = undefined
    })
    return this.#looking
  }

  async #look() {
    const payment = await services.get(PaymentsRepository).currentPayment(this.paymentId!)
    if (this.isDisposed || (payment && this.isOld(payment))) return
    if (!payment) {
      this.forget()
      return this.fail(new NoDataError('No such payment'))
    }
    this.payment = payment
    if (awaitsBank(payment)) {
      if (!this.#bankAsked) this.#sendToBank()
    } else if (this.end(payment)) this.forget()
    this.changed()
  }

  /** The payment is decided, or nobody can go on with it. */
  protected forget() {
    return forgetPayment(this.transactionId)
  }

  /** Once, and where the phone opens nothing unasked not at all: the page has a button for it. */
  async #sendToBank() {
    this.#bankAsked = true
    await notePayment(this.note)
    if (services.get(Phone).mayOpen()) this.openBank()
  }

  /** The bank asks in the member's own browser. What he answers shows in the payment, never in a link that comes back. */
  openBank() {
    return this.act(() => openNextAction(this.payment!))
  }
}
