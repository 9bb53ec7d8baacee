import type { RegistrationOptionsArgs } from '../../core/navigation/guestSheets'
import { route } from '../../core/navigation/route'
import type { RegistrationFormData } from './registrationFormData'

export interface RegistrationArgs extends RegistrationOptionsArgs {
  quick?: boolean
  /** The account of another service with which the newcomer signs up. */
  socialSignUp?: { token: string; socialChannel: string; clientIdParameterCode?: string }
}

export const registrationInit = route<RegistrationArgs | void>('registrationInit')
export const registrationSteps = route<{ formData: RegistrationFormData }>('registrationSteps', { secret: true })
