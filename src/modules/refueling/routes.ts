import { route } from '../../core/navigation/route'
import type { PaymentPendingAction } from '../payments/pendingAction'

export interface RefuelingStatusArguments {
  mobileTransactionId: number
  /** The way back then leads past the set-up. */
  startedFromSetup: boolean
  /** The member comes back from his bank, which had to agree to the payment. */
  authorizationAction?: PaymentPendingAction
}

export const refuelingInit = route('refuelingInit')
export const refuelingAtPumpSetup = route<{ locationCode: string; terminalCode?: string }>('refuelingAtPumpSetup')
export const refuelingAtPumpStatus = route<RefuelingStatusArguments>('refuelingAtPumpStatus')
export const refuelingIndoorInit = route('refuelingIndoorInit')
export const refuelingIndoorSetup = route<{ mobileTransactionId?: number }>('refuelingIndoorSetup')
export const refuelingIndoorStatus = route<RefuelingStatusArguments>('refuelingIndoorStatus')
export const extRefuelingReceipt = route<{ transactionId: number }>('extRefuelingReceipt')
