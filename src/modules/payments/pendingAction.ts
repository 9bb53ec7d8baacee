import { logger } from '../../core/device/logger'
import { PreferencesService } from '../../core/device/storage'
import { inTurn } from '../../core/inTurn'
import { notePending } from '../../core/navigation/pendingActions'
import { services } from '../../core/services'

/** What is being paid, and with what. `amount` is in the currency's smallest unit. */
export interface PaymentChargeData {
  paymentMethodId: string
  transactionId: string
  /** What kind of purchase it is, such as ORDER. */
  transactionName: string
  amount: number
  currency: string
  /** The order that it is for: there the member goes on when the app has ended meanwhile. */
  orderId?: number
}

/**
 * A payment that isn't decided yet. The phone keeps it, as the system may end the app meanwhile, such as when the member
 * leaves it to answer his bank.
 */
export interface PaymentPendingAction {
  id: 'PaymentsAuthorizationAction' | 'PaymentsChargeAction'
  /** What an authorization is for. */
  type?: string
  /** Missing until the payment is made. */
  paymentId?: string
  transactionId?: string
  transactionName?: string
  successMessage?: string
  data?: Partial<PaymentChargeData>
  /** The same method was declined before. */
  again?: boolean
}

const log = logger('PaymentPendingAction')
const writing = inTurn()

const write = (change: () => Promise<void>) =>
  writing(change).catch((error) => log.severe('Save payment action error', error))

/** Never fails: a payment goes on without its note. */
export const notePayment = (action: PaymentPendingAction) => write(() => notePending('PaymentsActionKey', action))

/** A purchase is decided, or nobody can go on with it. The note of another one, such as in another window, stays. */
export const forgetPayment = (transactionId: string | null | undefined) =>
  write(async () => {
    const noted = (await readNotedPayment())?.transactionId
    if (noted && transactionId && noted !== transactionId) return
    await services.get(PreferencesService).set('PaymentsActionKey', null)
  })

export async function readNotedPayment(): Promise<PaymentPendingAction | null> {
  const note = await services.get(PreferencesService).get('PaymentsActionKey')
  try {
    return note === null ? null : JSON.parse(note)
  } catch (error) {
    log.severe('Get payment initial action error', error)
    return null
  }
}
