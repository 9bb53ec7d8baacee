import type { VyrCountryDatabaseModel, VyrCountryRegionDatabaseModel } from '../../core/reference/countries'
import type { VyrDictionaryItemDatabaseModel } from '../../core/reference/dictionaries'
import type { VyrSecurityQuestionDatabaseModel } from '../../core/reference/securityQuestions'
import type { FieldValidator } from '../../core/ui/fields/fieldValidator'

/** The pages of a registration. Which ones a newcomer sees, and in which order, depends on how he began. */
export type RegistrationStep =
  | 'IDENTITY'
  | 'IDENTITY_SOCIAL'
  | 'OTP_VERIFY'
  | 'ACCOUNT'
  | 'ACCOUNT_QUICK'
  | 'ADDRESS'
  | 'CREDENTIALS'
  | 'CREDENTIALS_SOCIAL'
  | 'SECURITY_QUESTION'
  | 'LOYALTY'
  | 'CONSENTS'
  | 'CONSENTS_QUICK'

export interface SecurityAnswer {
  question: VyrSecurityQuestionDatabaseModel | null
  answer: string
}

/** What the newcomer gives. Whatever a page has filled in stays when he goes back. */
export interface RegistrationValues {
  email?: string
  username?: string
  password?: string
  confirmPassword?: string
  mobilePhone?: string
  title?: VyrDictionaryItemDatabaseModel
  firstName?: string
  lastName?: string
  gender?: VyrDictionaryItemDatabaseModel
  birthDate?: Date
  city?: VyrDictionaryItemDatabaseModel
  addressStreet?: string
  addressHouse?: string
  addressApartmentNumber?: string
  addressPostalCode?: string
  addressCity?: string
  addressCountry?: VyrCountryDatabaseModel
  addressRegion?: VyrCountryRegionDatabaseModel
  /** The number of a loyalty card that he has already, and the secret number on its back. */
  identifier?: string
  identifierSecretNo?: string
  securityQuestions?: readonly SecurityAnswer[]
  /** Only where the phone has something to recognise the member by. */
  useBiometrics?: boolean
  termsAndConditions: boolean
  privacyPolicy: boolean
  marketing: boolean
  profiling: boolean
  information: boolean
  communicationPush: boolean
  communicationPhone: boolean
  communicationEmail: boolean
  communicationSms: boolean
  communicationPost: boolean
  promoterIdentifierNo?: string
  promotionCode?: string
  invitationToken?: string
  /** From the account of another service with which he signs up. */
  socialChannel?: string
  token?: string
  clientIdParameterCode?: string
}

/** One registration, from its first page to the request. */
export interface RegistrationFormData {
  values: RegistrationValues
  /** Fields without one take anything. */
  validators: { [Name in keyof RegistrationValues]?: FieldValidator | null }
  steps: readonly RegistrationStep[]
  quick: boolean
  /** The newcomer has to confirm his address before he can log in. */
  emailConfirmation?: boolean
  minimumAge?: number | null
  /** The secret number on the back of a card proves that it is his. */
  asksSecurityCode?: boolean
  /** How many there are, and how many of them he must answer. */
  securityQuestions?: { available: number; required: number }
  /** Why the invitation that has brought him no longer counts. */
  invitationError?: unknown
}
