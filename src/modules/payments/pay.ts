import { showErrorDialog, showQuestion } from '../../core/dialogs/dialogs'
import { ToldException, UnclearOutcomeException } from '../../core/errors'
import { minorUnits } from '../../core/format/money'
import type { PricePart } from '../../core/format/price'
import { NavigationService } from '../../core/navigation/navigationService'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { t } from '../../core/translations/texts'
import { AfterOrderPayment } from './afterOrderPayment'
import { agree } from './agree'
import { isDeclined } from './payment'
import type { PaymentMethod } from './paymentMethod'
import { PaymentsRepository } from './paymentsRepository'
import { forgetPayment, notePayment, type PaymentPendingAction } from './pendingAction'
import { type PaymentChargeArguments, paymentCharge, paymentMethodChoose } from './routes'

/*
 * The one way to pay.
 *
 * The page has a `PaymentChoice`, whose `confirm()` gives the method at the tap that pays, and shows it in a
 * `PaymentMethodSelectorCard`. `agree` asks what it costs now, and the member, where that is more than he has seen. Then
 * `LocalAuthorizationService.confirm()`, for orders and fuel. Then:
 *
 * - What is booked first and paid afterwards, such as an order, asks `payFor` for what its booking leaves to pay. A card,
 *   a wallet, the bank's question, a decline and another try with another card are all in there. Whatever it answers,
 *   the purchase is booked: lead away from its button.
 *
 *       const order = await repository.redeem(…)          // with `spend`, which books it once
 *       const paid = await payFor({ transactionName: 'ORDER', method, successMessage, ...order })
 *
 * - What takes the wallet's word along, such as a pump, gets it from `walletToken`: null means that the member has changed
 *   his mind. The page `paymentAuthorization` then follows the payment that the back end has opened.
 *
 *       const digitalPaymentToken = await walletToken({ method, amount: minorUnits(75), currency })
 *       if (digitalPaymentToken === null) return
 *
 * Another way to pay is a row in `paymentKinds`.
 */

export interface Due {
  /** What kind of purchase it is, such as ORDER, REDEMPTION or POINTS_OPERATION. */
  transactionName: string
  /** The back end's number of the purchase. */
  transactionId: number | null
  orderId?: number | null
  moneyAmount: number | null
  /** Without one, the programme's own. */
  currency?: string | null
  /** What the member has agreed to, if it may have become more since: then he is asked again. */
  agreed?: readonly PricePart[]
  method: PaymentMethod | null
  /** What the member reads when it succeeds after all, in case the app has ended meanwhile. */
  successMessage?: string
}

let purchases = 0

/**
 * Tells later whether another purchase has come over this one, and closed all pages with its own: the member has read how
 * that one stands, and would take for it whatever he were told of this one.
 */
export function othersSince() {
  const before = purchases
  const bottom = () => services.get(NavigationService).layers()[0]
  const first = bottom()
  return () => purchases !== before && bottom() !== first
}

/** Whether nothing is left to pay. If something is, the member knows it. */
export async function payFor({ transactionName, transactionId, moneyAmount, method, successMessage, ...due }: Due) {
  purchases++
  const isBehind = othersSince()
  const amount = minorUnits(moneyAmount)
  if (!amount) return true
  const price = [{ money: moneyAmount!, currency: due.currency }]
  if (due.agreed && !(await agree(due.agreed, async () => price))) return sayUnpaid(transactionName)
  const payWith = method ?? (await services.get(NavigationService).showSheet(paymentMethodChoose, {}))
  const currency = due.currency || (await services.get(ParametersService).get('DEFAULT_CURRENCY'))
  if (transactionId === null || !payWith || !currency) return sayUnpaid(transactionName)
  const { methodId: paymentMethodId } = payWith
  const purchase = { transactionId: String(transactionId), transactionName, orderId: due.orderId ?? undefined }
  const chargeData = { ...purchase, paymentMethodId, amount, currency }
  const note: PaymentPendingAction = {
    id: 'PaymentsChargeAction',
    transactionId: purchase.transactionId,
    data: chargeData,
    successMessage,
    // Who is asked how he wants to pay has tried before.
    again: !method,
  }
  await notePayment(note)
  const charge = { chargeData, again: note.again, successMessage }
  const paid = await services.get(NavigationService).pushForResult(paymentCharge, charge)
  return settled({ ...charge, resumedAction: note }, paid, isBehind)
}

/** An order stands until it is paid; points come only once they are. */
async function sayUnpaid(transactionName: string | undefined) {
  const isOrder = transactionName !== 'POINTS_OPERATION'
  await showErrorDialog(new ToldException(t(`payments.errors.${isOrder ? 'unpaid' : 'nothing_bought'}`)))
  return false
}

/** His session has ended meanwhile, and with it the note for the next start. At the log-in he reads where to look. */
function sayUnclear(transactionName: string | undefined) {
  const place = transactionName === 'POINTS_OPERATION' ? 'points.operations' : 'rewards.basket_summary'
  showErrorDialog(new UnclearOutcomeException(t(`${place}.unclear`)))
  return false
}

/**
 * Whoever leaves a payment before it is decided learns how it stands, and may look again: that pays nothing anew. Where it
 * went behind another purchase, nobody goes on with it: it never answers, and an order that isn't paid shows at the next
 * start.
 */
export async function settled(
  charge: PaymentChargeArguments & { resumedAction: PaymentPendingAction },
  paid: boolean | undefined,
  isBehind: () => boolean,
): Promise<boolean> {
  if (paid !== undefined) return paid
  if (!services.get(VyrAuthorizationService).isAuthorized) return sayUnclear(charge.chargeData?.transactionName)
  const known = await standing(charge)
  if (isBehind()) {
    const orderId = charge.chargeData?.orderId
    if (known !== 'paid' && orderId !== undefined) services.get(AfterOrderPayment).showLater(orderId)
    return new Promise(() => {})
  }
  if (known !== 'open') {
    forgetPayment(charge.chargeData?.transactionId)
    return known === 'paid' || sayUnpaid(charge.chargeData?.transactionName)
  }
  const looksAgain = await showQuestion({
    title: t('payments.open.title'),
    message: t('payments.open.message'),
    confirmLabel: t('payments.open.look'),
    cancelLabel: t('core.common.close'),
  })
  if (!looksAgain) return false
  return settled(charge, await services.get(NavigationService).pushForResult(paymentCharge, charge), isBehind)
}

/** What the back end knows of a purchase; without an answer from there it is open. */
async function standing({ chargeData, again }: PaymentChargeArguments): Promise<'paid' | 'unpaid' | 'open'> {
  const { transactionId, paymentMethodId } = chargeData ?? {}
  if (!transactionId) return 'open'
  // He may have left while it was on its way there.
  const payment = await services
    .get(PaymentsRepository)
    .settledPaymentOf(transactionId, paymentMethodId, again)
    .catch(() => undefined)
  if (payment === undefined) return 'open'
  if (!payment?.paymentMethodId || isDeclined(payment) || payment.status === 'NOT_AUTHORIZED') return 'unpaid'
  return payment.status === 'SUCCESS' ? 'paid' : 'open'
}
