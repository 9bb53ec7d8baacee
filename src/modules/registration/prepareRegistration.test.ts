import { of } from 'rxjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiException } from '../../core/errors'
import { ParametersService } from '../../core/reference/parametersService'
import {
  RegistrationFormsRepository,
  VyrRegistrationFormDatabaseModel,
  VyrRegistrationFormFieldDatabaseModel,
} from '../../core/reference/registrationForms'
import { SecurityQuestionsRepository } from '../../core/reference/securityQuestions'
import { services } from '../../core/services'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { InvitationsRepository } from '../invitations/invitationsRepository'
import { prepareRegistration } from './prepareRegistration'
import type { RegistrationFormData } from './registrationFormData'

const field = (property: string, mandatory: boolean, pattern: string | null = null) =>
  new VyrRegistrationFormFieldDatabaseModel({ property, mandatory, pattern })
let fields: readonly VyrRegistrationFormFieldDatabaseModel[] | null
let questions = 0

beforeEach(() => {
  fields = null
  questions = 0
  const rules = { parameter: async () => null, passwordPolicies: async () => [] }
  services.lazy(FormValidators, () => new FormValidators(rules))
  services.lazy(ParametersService, () => ({ get: async () => null }) as unknown as ParametersService)
  const forms = { watchForm: () => of(fields && new VyrRegistrationFormDatabaseModel({ name: 'CUSTOMER', fields })) }
  services.lazy(RegistrationFormsRepository, () => forms as unknown as RegistrationFormsRepository)
  const all = { questions: { watch: () => of(Array.from({ length: questions })) } }
  services.lazy(SecurityQuestionsRepository, () => all as unknown as SecurityQuestionsRepository)
})

const prepare = (args = {}, values: object = {}) => prepareRegistration(values as RegistrationFormData['values'], args)

test.each([
  ['a short one', { quick: true }, 3, 'IDENTITY ACCOUNT_QUICK CREDENTIALS CONSENTS_QUICK'],
  ['a whole one', {}, 0, 'IDENTITY ACCOUNT CREDENTIALS ADDRESS LOYALTY CONSENTS'],
  [
    'one with a partner’s account',
    { socialSignUp: { token: 'code', socialChannel: 'A' } },
    3,
    'IDENTITY ACCOUNT CREDENTIALS_SOCIAL SECURITY_QUESTION ADDRESS LOYALTY CONSENTS',
  ],
])('%s has its own pages', async (_, args, known, pages) => {
  questions = known
  expect((await prepare(args)).steps).toEqual(pages.split(' '))
})

test('the programme’s form decides what must be filled in; without one the usual must', async () => {
  const wanted = async () => {
    const { validators } = await prepare()
    const refused = (name: keyof typeof validators, value: unknown) => !!validators[name]?.validate(value)
    return {
      names: refused('firstName', ''),
      streets: refused('addressStreet', ''),
      terms: refused('termsAndConditions', false),
      adverts: refused('marketing', false),
      badCodes: refused('addressPostalCode', 'K1'),
    }
  }
  expect(await wanted()).toEqual({ names: true, streets: false, terms: true, adverts: false, badCodes: false })
  fields = [
    field('firstName', false),
    field('address.street', true),
    field('termsAndConditions', false),
    field('permissions.adverts', true),
    field('address.postalCode', false, '^\\d{5}$'),
  ]
  expect(await wanted()).toEqual({ names: false, streets: true, terms: false, adverts: true, badCodes: true })
})

test('an invitation that no longer counts stays behind, and the newcomer reads why', async () => {
  const gone = new ApiException('GONE', null)
  const lookupInvitation = vi.fn().mockResolvedValueOnce(undefined).mockRejectedValueOnce(gone)
  services.lazy(InvitationsRepository, () => ({ lookupInvitation }) as unknown as InvitationsRepository)
  expect((await prepare({}, { invitationToken: 'good' })).values.invitationToken).toBe('good')
  const { values, invitationError } = await prepare({}, { invitationToken: 'old' })
  expect(values.invitationToken).toBeUndefined()
  expect(invitationError).toBe(gone)
})
