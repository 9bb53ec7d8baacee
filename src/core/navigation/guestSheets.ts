import { sheet } from './route'

/** What a link or a friend has given along for the registration. */
export interface RegistrationOptionsArgs {
  promoterIdentifierNo?: string
  promotionCode?: string
  invitationToken?: string
}

/** The ways in for a guest, which every screen may offer. */
export const guestOptions = sheet<{ message?: string } | void>('guestOptions')
export const registrationOptions = sheet<RegistrationOptionsArgs | void>('registrationOptions')
export const authorizationOptions = sheet('authorizationOptions')
