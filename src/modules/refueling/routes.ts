import { route } from '../../core/navigation/route'
import type { PaymentPendingAction } from '../payments/pendingAction'

export interface RefuelingStatusArguments {
  mobileTransactionId: number
  /** The way back then leads past the set-up. */
  startedFromSetup: boolean
  /** The member comes back from his bank, which had to agree to the payment. */
  authorizationAction?: PaymentPendingAction
}

export interface RefuelingAtPumpSetupArguments {
  locationCode: string
  /** Under which the station's pumps take payments. */
  terminalCode?: string
}

export interface RefuelingIndoorSetupArguments {
  /** Missing while the member has still to scan the code at the till. */
  mobileTransactionId?: number
}

export const refuelingInit = route('refuelingInit')
export const refuelingAtPumpSetup = route<RefuelingAtPumpSetupArguments>('refuelingAtPumpSetup')
// After a reload the phone's note of the refuelling brings both of these back.
export const refuelingAtPumpStatus = route<RefuelingStatusArguments>('refuelingAtPumpStatus', { secret: true })
export const refuelingIndoorStatus = route<RefuelingStatusArguments>('refuelingIndoorStatus', { secret: true })
export const refuelingIndoorInit = route('refuelingIndoorInit')
export const refuelingIndoorSetup = route<RefuelingIndoorSetupArguments>('refuelingIndoorSetup')
export const extRefuelingReceipt = route<{ transactionId: number }>('extRefuelingReceipt')
