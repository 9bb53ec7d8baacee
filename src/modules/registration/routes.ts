import type { RegistrationOptionsArgs } from '../../core/navigation/guestSheets'
import { route } from '../../core/navigation/route'

export interface RegistrationArgs extends RegistrationOptionsArgs {
  quick?: boolean
}

export const registrationInit = route<RegistrationArgs | void>('registrationInit')
/** Answers true when the member has decided what may be tracked. */
export const tracking = route<void, boolean>('tracking')
