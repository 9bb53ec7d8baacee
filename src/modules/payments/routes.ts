import { route, sheet } from '../../core/navigation/route'
import type { PickerArguments } from '../../core/ui/pickers/pickerSheet'
import type { PaymentMerchant } from './paymentMerchant'
import type { PaymentMethod } from './paymentMethod'
import type { PaymentChargeData, PaymentPendingAction } from './pendingAction'

export const paymentMethodsList = route('paymentMethodsList')
export const paymentMethodDetails = route<{ methodId: string }>('paymentMethodDetails')
export const worldlineCardHostedTokenizationAdd = route<{ merchantId: string }>('worldlineCardHostedTokenizationAdd')

export interface PaymentChargeArguments {
  /** For a new payment. */
  chargeData?: Partial<PaymentChargeData>
  /** For one that has begun. */
  paymentId?: string
  /** He has read that a method was declined: the same one may pay now, such as after his salary has come. */
  again?: boolean
  successMessage?: string
  /** The member has left it, or the app had ended meanwhile: nothing is paid, and no bank's page opens, unasked. */
  resumedAction?: PaymentPendingAction
}
export interface PaymentChargeFailureArguments {
  /** Missing if nothing was ever charged. */
  paymentId?: string
  declineReason?: string
  /** What another method could pay. */
  chargeData: Partial<PaymentChargeData>
  successMessage?: string
}
export interface PaymentAuthorizationArguments {
  paymentId: string
  operationType: 'RefuelingAtPump' | 'RefuelingIndoor'
  resumedAction?: PaymentPendingAction
}

// Both answer whether the payment succeeded; nothing if the member has left before that was known. Brought back by a
// reload, they would have nobody to answer: the phone's note of a payment leads back to it.
export const paymentCharge = route<PaymentChargeArguments, boolean>('paymentCharge', { secret: true })
export const paymentChargeFailure = route<PaymentChargeFailureArguments, boolean>('paymentChargeFailure', {
  transition: 'fade',
  secret: true,
})
/** Whoever opened it reads the payment's status when it has closed. */
export const paymentAuthorization = route<PaymentAuthorizationArguments>('paymentAuthorization', {
  transition: 'fade',
  secret: true,
})

/** Takes the id of what is chosen now. */
export const paymentMethodChoose = sheet<PickerArguments, PaymentMethod>('paymentMethodChoose', { draggable: false })
export const worldlineCardSdkTokenizationAdd = sheet<{ merchantId: string }>('worldlineCardSdkTokenizationAdd')
export interface WorldlineDigitalAddArguments {
  type: string
  merchantId: string
}
export const worldlineDigitalAdd = sheet<WorldlineDigitalAddArguments>('worldlineDigitalAdd')

export interface PaymentMethodNextActionArguments {
  methodId: string
  /** What the provider asks for, such as "redirect_url". */
  nextActionType: string
  nextActionUrl?: string
}
export const paymentMethodNextAction = sheet<PaymentMethodNextActionArguments>('paymentMethodNextAction', {
  dismissible: false,
})
/** What can be added through whom. */
export interface PaymentTypeOption {
  merchant: PaymentMerchant
  type: string
  /** The brands of the cards that it takes, in the order in which they show. */
  networks: readonly string[]
}

/** Answers what the member wants to add. */
export const paymentMerchantChoose = sheet<PickerArguments, PaymentTypeOption>('paymentMerchantChoose', {
  draggable: false,
})
