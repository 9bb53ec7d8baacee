import type { Refueling } from './refueling'

type Facts = Pick<Refueling, 'status' | 'pumpStatus' | 'paymentStatus' | 'paymentRejectReason'>

/** The bank wants to know from the member whether it is he. */
export const isBankAsking = ({ status, paymentStatus, paymentRejectReason }: Facts) =>
  status === 'PENDING' && paymentStatus === 'DECLINED' && paymentRejectReason === 'THREE_D_SECURE'

/** Each state with its test: the first that holds counts. */
const tests = {
  refuelingPumpReserved: ({ status, pumpStatus }) => status === 'INITIAL' && pumpStatus === 'INITIALIZING',
  refuelingPumpUnavailable: ({ status, pumpStatus, paymentStatus }) =>
    status === 'FAILED' && pumpStatus === 'TEMPORARY_BLOCKED' && paymentStatus === null,
  refuelingPaymentAuthorization: ({ status }) => status === 'PENDING',
  refuelingPaymentAuthorizationCompleted: ({ status, pumpStatus, paymentStatus }) =>
    status === 'AUTHORIZED' && pumpStatus === 'INITIALIZING' && paymentStatus === 'AUTHORIZED',
  refuelingPumpReady: ({ status, pumpStatus }) => status === 'AUTHORIZED' && pumpStatus === 'INITIALIZED',
  refuelingPumpInProgress: ({ status, pumpStatus }) => status === 'AUTHORIZED' && pumpStatus === 'IN_PROGRESS',
  refuelingPaymentCapture: ({ status, paymentStatus }) => status === 'AUTHORIZED' && paymentStatus === 'CAPTURING',
  refuelingPaymentCompleted: ({ status, paymentStatus }) => status === 'AUTHORIZED' && paymentStatus === 'SUCCESS',
  refuelingAborted: ({ status }) => status === 'ABORTED' || status === 'UNCOMPLETED',
  refuelingAwaitingOfflineCapture: ({ status }) => status === 'AWAITING_OFFLINE_CAPTURE',
  refuelingFailed: ({ status }) => status === 'FAILED',
  refuelingCancelled: ({ status }) => status === 'CANCELLED',
  refuelingFinished: ({ status }) => status === 'FINISHED',
} satisfies Record<string, (facts: Facts) => boolean>

export type AtPumpState = keyof typeof tests | 'refuelingLoading'

/** What the member sees of a refuelling at the pump. */
export const atPumpState = (refueling: Facts | null): AtPumpState =>
  (refueling && (Object.keys(tests) as (keyof typeof tests)[]).find((state) => tests[state](refueling))) ??
  'refuelingLoading'

const unpaid = ['CAPTURE_FAILED', 'CANCELING', 'CANCELED']
const broken = ['FAILED', 'ABORTED', 'CANCELLED']

/** Why no money could be taken; null: that wasn't it. */
export function paymentFailure({ status, paymentStatus, paymentRejectReason }: Facts) {
  if (status === 'FAILED' && unpaid.includes(paymentStatus ?? '')) return 'payment_capture_failed'
  const isDeclined = paymentStatus === 'DECLINED' && paymentRejectReason !== 'THREE_D_SECURE'
  return broken.includes(status ?? '') && (paymentStatus === 'NOT_AUTHORIZED' || isDeclined)
    ? 'payment_authorization_failed'
    : null
}

/** As much was paid as set aside, or more: nothing goes back. */
export const isUsedUp = ({ amount, finalAmount }: Pick<Refueling, 'amount' | 'finalAmount'>) =>
  finalAmount !== null && finalAmount >= (amount ?? 0)

/** What goes back to the member of the amount that was set aside, in cents. */
export function returnedAmount({ amount, finalAmount }: Pick<Refueling, 'amount' | 'finalAmount'>) {
  const rest = (amount ?? 0) - (finalAmount ?? Number.POSITIVE_INFINITY)
  return rest > 0 ? rest : null
}
