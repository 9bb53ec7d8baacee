import { route, sheet } from '../../core/navigation/route'

export interface ResetPasswordLinkArguments {
  code: string
  username: string
  isMigrated: boolean
}
export interface ConfirmSignupLinkArguments {
  code: string
  username: string
}

/** A word on how the last session ended, and the address that is known already. */
export interface LoginArguments {
  title?: string
  message?: string
  login?: string
}

export const authorization = route<LoginArguments | void>('authorization')
export const authorizationLoading = route('authorizationLoading', { transition: 'fade', first: true })
export const activateSessionFailed = route<{ error: unknown }>('activateSessionFailed', {
  transition: 'fade',
  first: true,
})
export const extAuthorizationPassword = route<{ login: string }>('extAuthorizationPassword', { secret: true })
export const extAuthorizationEmailNotConfirmed = route<{ login: string }>('extAuthorizationEmailNotConfirmed')
export const authorizationForgotPassword = route('authorizationForgotPassword')
export const authorizationForgotPasswordSecurityQuestions = route('authorizationForgotPasswordSecurityQuestions')
export const authorizationForgotPasswordLinkSend = route('authorizationForgotPasswordLinkSend')
export const authorizationForgotPasswordSet = route<ResetPasswordLinkArguments>('authorizationForgotPasswordSet', {
  secret: true,
})
export const authorizationEmailConfirmation = route<ConfirmSignupLinkArguments>('authorizationEmailConfirmation', {
  secret: true,
})

// Steps between the log-in and the main menu; each answers true when it is done.
export const authorizationConsentsExpired = route<void, boolean>('authorizationConsentsExpired', { first: true })
export const extOtpSetup = route<void, boolean>('extOtpSetup', { first: true })
export const extBirthDateSetup = route<void, boolean>('extBirthDateSetup', { first: true })

export const extAuthorizationPasswordExpired = sheet<{ login: string }>('extAuthorizationPasswordExpired')
