import { expect, test } from 'vitest'
import { atPumpState, isUsedUp, paymentFailure, returnedAmount } from './atPumpStates'
import { Refueling } from './refueling'

type Answer = [status: string, pumpStatus?: string | null, paymentStatus?: string | null, reason?: string]
const refueling = ([status, pumpStatus = null, paymentStatus = null, paymentRejectReason]: Answer) =>
  new Refueling({ status, pumpStatus, paymentStatus, ...(paymentRejectReason && { paymentRejectReason }) })

test.each<[state: string, answer: Answer, failure?: string]>([
  ['refuelingPumpReserved', ['INITIAL', 'INITIALIZING']],
  ['refuelingLoading', ['INITIAL']],
  ['refuelingPumpUnavailable', ['FAILED', 'TEMPORARY_BLOCKED']],
  ['refuelingFailed', ['FAILED', 'TEMPORARY_BLOCKED', 'CANCELING'], 'payment_capture_failed'],
  ['refuelingPaymentAuthorization', ['PENDING', 'INITIALIZING', 'DECLINED', 'THREE_D_SECURE']],
  ['refuelingPaymentAuthorization', ['PENDING', 'INITIALIZING', 'PENDING']],
  ['refuelingPaymentAuthorizationCompleted', ['AUTHORIZED', 'INITIALIZING', 'AUTHORIZED']],
  ['refuelingLoading', ['AUTHORIZED', 'INITIALIZING', 'PENDING']],
  ['refuelingPumpReady', ['AUTHORIZED', 'INITIALIZED', 'AUTHORIZED']],
  ['refuelingPumpInProgress', ['AUTHORIZED', 'IN_PROGRESS', 'CAPTURING']],
  ['refuelingPaymentCapture', ['AUTHORIZED', null, 'CAPTURING']],
  ['refuelingPaymentCompleted', ['AUTHORIZED', null, 'SUCCESS']],
  ['refuelingCancelled', ['CANCELLED', null, 'NOT_AUTHORIZED'], 'payment_authorization_failed'],
  ['refuelingAborted', ['ABORTED', null, 'DECLINED', 'THREE_D_SECURE']],
  ['refuelingAborted', ['ABORTED', null, 'DECLINED'], 'payment_authorization_failed'],
  ['refuelingAborted', ['UNCOMPLETED']],
  ['refuelingAwaitingOfflineCapture', ['AWAITING_OFFLINE_CAPTURE']],
  ['refuelingFinished', ['FINISHED', null, 'SUCCESS']],
])('%s: %j', (state, answer, failure = undefined) => {
  expect(atPumpState(refueling(answer))).toBe(state)
  expect(paymentFailure(refueling(answer)) ?? undefined).toBe(failure)
})

test.each([
  [5000, 3210, 1790, false],
  [5000, 5000, null, true],
  [5000, 5120, null, true],
  [5000, null, null, false],
  [null, 3210, null, true],
])('of %s cents set aside and %s taken, %s go back', (amount, finalAmount, rest, usedUp) => {
  expect(returnedAmount({ amount, finalAmount })).toBe(rest)
  expect(isUsedUp({ amount, finalAmount })).toBe(usedUp)
})
