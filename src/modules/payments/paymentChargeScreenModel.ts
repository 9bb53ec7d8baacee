import { firstValueFrom } from 'rxjs'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { isRefusal, NoDataError } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import type { Close } from '../../core/ui/screens/sheet'
import { PointsRefreshService } from '../points/pointsRefreshService'
import { isWallet } from './describePaymentMethod'
import { isDeclined, type Payment } from './payment'
import { WalletException } from './paymentKind'
import { PaymentStatusModel } from './paymentStatusModel'
import { PaymentsRepository } from './paymentsRepository'
import { notePayment, type PaymentChargeData, type PaymentPendingAction } from './pendingAction'
import { type PaymentChargeArguments, paymentChargeFailure } from './routes'
import { walletToken } from './wallets/walletToken'

/** Charges a purchase, follows the payment, and answers whether it has succeeded. */
export class PaymentChargeScreenModel extends PaymentStatusModel {
  readonly #args: PaymentChargeArguments
  readonly #close: Close<boolean>

  constructor(args: PaymentChargeArguments, close: Close<boolean>) {
    super(args)
    this.#args = args
    this.#close = close
  }

  protected get note(): PaymentPendingAction {
    const { successMessage, chargeData, again } = this.#args
    const { transactionId, transactionName } = this.#charged
    const purchase = { transactionId, transactionName, successMessage, data: chargeData, again }
    return { id: 'PaymentsChargeAction', paymentId: this.paymentId, ...purchase }
  }

  protected override get transactionId() {
    return this.#charged.transactionId
  }

  get #charged(): Partial<PaymentChargeData> {
    const { chargeData } = this.#args
    if (chargeData || !this.payment) return chargeData ?? {}
    const { transactionId, transactionName, paymentMethodId, amount, currency } = this.payment
    return {
      transactionId: transactionId ?? undefined,
      transactionName: transactionName ?? undefined,
      paymentMethodId: paymentMethodId ?? undefined,
      amount: amount ?? undefined,
      currency: currency ?? undefined,
    }
  }

  override load() {
    this.#begin().catch((error) => this.fail(error))
  }

  async #begin() {
    if (!this.paymentId) await this.#charge()
    // What is missed now, the next look tells.
    if (this.paymentId && this.seen.value) await this.look().catch(() => undefined)
  }

  async #charge() {
    const { transactionId, transactionName, paymentMethodId, amount = 0, currency } = this.#charged
    if (!transactionId || !transactionName || !paymentMethodId || !(amount > 0) || !currency) {
      this.forget()
      throw new NoDataError('Nothing to pay')
    }
    const payments = services.get(PaymentsRepository)
    const { again, resumedAction } = this.#args
    if (resumedAction) {
      // The app had ended before it was known whether anything was paid. Nobody pays who hasn't just asked for it.
      const begun = await payments.settledPaymentOf(transactionId, paymentMethodId, again)
      if (begun?.paymentMethodId) this.paymentId = begun.paymentId
      else this.#fail()
      return
    }
    await notePayment(this.note)
    const purchase = { transactionId, transactionName, amount, currency }
    try {
      const method = await firstValueFrom(payments.method.watch(paymentMethodId))
      const merchantId = method?.merchantId
      const hasWallet = !!method && isWallet(method)
      // When an answer was lost, his wallet isn't to ask him for the same sum again.
      if (hasWallet) this.paymentId = await payments.begunPaymentOf(transactionId, paymentMethodId, again)
      if (this.paymentId) return
      const token = hasWallet ? await walletToken({ method, amount, currency }) : undefined
      // Who has left by now wants no payment to begin.
      if (this.isDisposed) return
      if (!merchantId || token === null) return this.#fail()
      const charge = { ...purchase, paymentMethodId, merchantId, digitalPaymentToken: token }
      this.paymentId = await payments.createAndChargePayment(charge, again)
    } catch (error) {
      if (!isRefusal(error) && !(error instanceof WalletException)) throw error
      // That isn't paid: another method may do.
      await this.#fail()
      return showErrorDialog(error)
    }
    if (!this.isDisposed) await notePayment(this.note)
  }

  /** The method before this one was declined: the answer is older than the charge of this one. */
  protected override isOld({ status, paymentMethodId }: Payment) {
    const { chargeData, resumedAction } = this.#args
    if (!chargeData || resumedAction) return false
    return (status === 'DECLINED' || status === 'NOT_AUTHORIZED') && paymentMethodId !== chargeData.paymentMethodId
  }

  protected end(payment: Payment) {
    if (payment.status === 'SUCCESS') {
      services.get(PointsRefreshService).refreshAfterOperation()
      this.#close(true)
      return true
    }
    const isOver = isDeclined(payment) || payment.status === 'NOT_AUTHORIZED'
    if (isOver) this.#fail(payment)
    return isOver
  }

  async #fail(payment?: Payment) {
    if (!(await this.untilSeen())) return
    this.forget()
    await services.get(NavigationService).replaceNamed(paymentChargeFailure, {
      paymentId: payment?.paymentId,
      declineReason: payment?.declineReason ?? undefined,
      chargeData: this.#charged,
      successMessage: this.#args.successMessage,
    })
  }
}
