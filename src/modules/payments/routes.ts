import { route, sheet } from '../../core/navigation/route'
import type { PickerArguments } from '../../core/ui/pickers/pickerSheet'
import type { PaymentMerchant } from './paymentMerchant'
import type { PaymentMethod } from './paymentMethod'
import type { PaymentMethodsPendingAction, PaymentsPendingAction } from './pendingAction'

export const paymentMethodsList = route('paymentMethodsList')
export const paymentMethodDetails = route<{ methodId: string }>('paymentMethodDetails')
export const worldlineCardHostedTokenizationAdd = route<{ merchantId: string }>('worldlineCardHostedTokenizationAdd')

export interface PaymentChargeArguments {
  /** For a new payment; `amount` in the currency's smallest unit. */
  chargeData?: {
    paymentMethodId: string
    transactionId: string
    transactionName: string
    amount: number
    currency: string
  }
  /** For one that has begun. */
  paymentId?: string
  canRetryWithPaymentMethodChange: boolean
  successMessage?: string
  /** The member comes back from his bank: it isn't asked again. */
  resumedAction?: PaymentsPendingAction
}

// Both answer whether the payment succeeded.
export const paymentCharge = route<PaymentChargeArguments, boolean>('paymentCharge')
export const paymentChargeFailure = route<{ paymentId: string }, boolean>('paymentChargeFailure', {
  transition: 'fade',
})
/** Whoever opened it reads the payment's status when it has closed. */
export const paymentAuthorization = route<{
  paymentId: string
  operationType: 'RefuelingAtPump' | 'RefuelingIndoor'
  resumedAction?: PaymentsPendingAction
}>('paymentAuthorization', { transition: 'fade' })

/** Takes the id of what is chosen now. */
export const paymentMethodChoose = sheet<PickerArguments, PaymentMethod>('paymentMethodChoose', { draggable: false })
export const worldlineCardSdkTokenizationAdd = sheet<{ merchantId: string }>('worldlineCardSdkTokenizationAdd')
export const worldlineDigitalAdd = sheet<{ type: 'APPLE_PAY' | 'GOOGLE_PAY'; merchantId: string }>(
  'worldlineDigitalAdd',
)

export interface PaymentMethodNextActionArguments {
  methodId: string
  /** What the provider asks for, such as "redirect_url". */
  nextActionType: string
  clientSecret?: string
  nextActionUrl?: string
  resumedAction?: PaymentMethodsPendingAction
}
export const paymentMethodNextAction = sheet<PaymentMethodNextActionArguments>('paymentMethodNextAction')
/** Answers what the member wants to add, such as a CARD, and through whom. */
export const paymentMerchantChoose = sheet<void, { merchant: PaymentMerchant; type: string }>('paymentMerchantChoose')
