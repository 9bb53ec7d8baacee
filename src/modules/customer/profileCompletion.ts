import type { VyrRegistrationFormDatabaseModel } from '../../core/reference/registrationForms'
import { canLinkPartnerCard } from '../identifiers/partnerCard'
import type { Customer } from './customer'

export interface ProfileCompletion {
  complete: boolean
  /** Between 0 and 1. */
  ratio: number
}

export const completionOf = (checks: readonly unknown[]): ProfileCompletion => {
  const met = checks.filter(Boolean).length
  return { complete: met === checks.length, ratio: met / checks.length }
}

export type AddressPart = 'city' | 'country' | 'street' | 'house' | 'apartmentNumber' | 'postalCode' | 'region'
/** Where the programme's form says nothing else. */
export const mandatoryParts: Readonly<Record<AddressPart, boolean>> = {
  city: true,
  street: true,
  house: true,
  postalCode: true,
  apartmentNumber: false,
  region: false,
  country: false,
}

type Form = VyrRegistrationFormDatabaseModel | null | undefined

/** As far as the programme wants it: its form may ask for more or less of the address. */
export const hasWholeAddress = ({ address }: Customer, form: Form) =>
  (Object.keys(mandatoryParts) as AddressPart[]).every(
    (part) => !(form?.field(`address.${part}`)?.mandatory ?? mandatoryParts[part]) || address?.[part],
  )

export function platformCompletion(customer: Customer, extra: boolean, form?: Form) {
  const { title, firstName, lastName, birthDate, gender, address } = customer
  return completionOf([
    title,
    firstName,
    lastName,
    address?.additionalInfo,
    birthDate,
    gender,
    hasWholeAddress(customer, form),
    address?.email,
    address?.mobile,
    extra,
  ])
}

/** The brand asks for less: a name, a card where one can be linked, and `extra`. */
export const brandCompletion = ({ firstName, lastName, identifierNumber }: Customer, extra: boolean) =>
  completionOf([firstName, lastName, identifierNumber !== null || !canLinkPartnerCard(), extra])
