/** A payment that went on at the member's bank. The phone keeps it, as the system may end the app meanwhile. */
export interface PaymentsPendingAction {
  id: 'PaymentsAuthorizationAction' | 'PaymentsChargeAction'
  type?: string
  paymentId: string
  transactionId?: string
  transactionName?: string
  successMessage?: string
  data?: Record<string, unknown>
}

/** The same for a new payment method that the bank still asks about. */
export interface PaymentMethodsPendingAction {
  paymentMethodId: string
  nextActionType: string
  nextActionClientSecret?: string
  nextActionUrl?: string
  data?: Record<string, unknown>
}
