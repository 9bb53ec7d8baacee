import { firstValueFrom } from 'rxjs'
import { ApiException } from '../../core/errors'
import { ParametersService } from '../../core/reference/parametersService'
import {
  RegistrationFormsRepository,
  type VyrRegistrationFormDatabaseModel,
} from '../../core/reference/registrationForms'
import { SecurityQuestionsRepository } from '../../core/reference/securityQuestions'
import { services } from '../../core/services'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { InvitationInvalidError } from '../invitations/errors'
import { InvitationsRepository } from '../invitations/invitationsRepository'
import type { RegistrationFormData, RegistrationStep } from './registrationFormData'
import type { RegistrationArgs } from './routes'

/** What the programme's own form asks of each field. Without a form, the usual ones must be filled in. */
async function validatorsFor(
  values: RegistrationFormData['values'],
  form: VyrRegistrationFormDatabaseModel | null,
  asksSecurityCode: boolean,
): Promise<RegistrationFormData['validators']> {
  const validators = services.get(FormValidators)
  const rules = (property: string, mandatory: boolean) => {
    const field = form?.field(property)
    return { pattern: field?.pattern, optional: !(field?.mandatory ?? mandatory) }
  }
  const typed = (property: string, mandatory = false) => {
    const { pattern, optional } = rules(property, mandatory)
    return validators.pattern(pattern, { optional })
  }
  const chosen = (property: string) => (rules(property, false).optional ? null : validators.required())
  const agreed = (property: string, mandatory = false) => validators.mustAgree(rules(property, mandatory))
  return {
    email: await validators.email(rules('address.email', true)),
    mobilePhone: await validators.phone(rules('address.mobile', true)),
    identifier: typed('identifierNo'),
    identifierSecretNo: asksSecurityCode
      ? validators.pattern(form?.field('identifierSecretNo')?.pattern, rules('identifierNo', false))
      : null,
    title: chosen('title'),
    firstName: typed('firstName', true),
    lastName: typed('lastName', true),
    gender: chosen('gender'),
    birthDate: await validators.minimumAge(rules('birthDate', true)),
    city: chosen('city'),
    addressCity: typed('address.city'),
    addressStreet: typed('address.street'),
    addressHouse: typed('address.house'),
    addressApartmentNumber: typed('address.apartmentNumber'),
    addressPostalCode: typed('address.postalCode'),
    addressCountry: chosen('address.country'),
    promoterIdentifierNo: typed('invitationToken'),
    promotionCode: typed('promotionCode'),
    password: await validators.password(rules('password', true)),
    confirmPassword: validators.matches(() => values.password, rules('confirmPassword', true)),
    termsAndConditions: agreed('termsAndConditions', true),
    privacyPolicy: agreed('privacyPolicy', true),
    marketing: agreed('permissions.adverts'),
    profiling: agreed('permissions.segmentation'),
    information: agreed('permissions.info'),
    communicationPush: agreed('permissions.push'),
    communicationPhone: agreed('permissions.phone'),
    communicationEmail: agreed('permissions.email'),
    communicationSms: agreed('permissions.sms'),
    communicationPost: agreed('permissions.post'),
  }
}

/** Nobody needs an invitation to register: one that no longer counts stays behind, and the newcomer reads why. */
async function checkedInvitation(token: string | undefined): Promise<{ token?: string; error?: unknown }> {
  if (!token) return {}
  try {
    await services.get(InvitationsRepository).lookupInvitation(token)
    return { token }
  } catch (error) {
    if (!(error instanceof InvitationInvalidError || error instanceof ApiException)) throw error
    return { error }
  }
}

/** The pages that a newcomer goes through, and what the programme asks on them. */
export async function prepareRegistration(
  values: RegistrationFormData['values'],
  { quick = false, socialSignUp }: RegistrationArgs,
): Promise<RegistrationFormData> {
  const parameters = services.get(ParametersService)
  // All at once: with poor reception each takes a while.
  const [form, questions, asksSecurityCode, emailConfirmation, minimumAge, required, invitation] = await Promise.all([
    firstValueFrom(services.get(RegistrationFormsRepository).watchForm()),
    firstValueFrom(services.get(SecurityQuestionsRepository).questions.watch()),
    parameters.get('IDENTIFIER_CHECK_CVV2'),
    parameters.get('ENROLLMENT_PROCESS_EMAIL_CONFIRMATION'),
    parameters.get('CUSTOMER_MIN_AGE'),
    parameters.get('CUSTOMER_AUTH_QUESTIONS_NUMBER'),
    checkedInvitation(values.invitationToken),
  ])
  values.invitationToken = invitation.token
  const steps: readonly RegistrationStep[] = quick
    ? ['IDENTITY', 'ACCOUNT_QUICK', 'CREDENTIALS', 'CONSENTS_QUICK']
    : [
        'IDENTITY',
        'ACCOUNT',
        socialSignUp ? 'CREDENTIALS_SOCIAL' : 'CREDENTIALS',
        ...(questions.length ? (['SECURITY_QUESTION'] as const) : []),
        'ADDRESS',
        'LOYALTY',
        'CONSENTS',
      ]
  return {
    values,
    validators: await validatorsFor(values, form, asksSecurityCode),
    steps,
    quick,
    asksSecurityCode,
    emailConfirmation,
    minimumAge,
    securityQuestions: { available: questions.length, required: required ?? 0 },
    invitationError: invitation.error,
  }
}
