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

type Part = 'city' | 'country' | 'street' | 'house' | 'apartmentNumber' | 'postalCode' | 'region'
const mandatory: Record<Part, boolean> = {
  city: true,
  street: true,
  house: true,
  postalCode: true,
  apartmentNumber: false,
  region: false,
  country: false,
}

/** `fields` are those of the registration form, which may ask for more or less of the address. */
export function platformCompletion(
  { title, firstName, lastName, birthDate, gender, address }: Customer,
  extra: boolean,
  fields: readonly { property: string; mandatory: boolean | null }[] = [],
) {
  const wanted = (part: Part) =>
    fields.find(({ property }) => property === `address.${part}`)?.mandatory ?? mandatory[part]
  const hasAddress = (Object.keys(mandatory) as Part[]).every((part) => !wanted(part) || address?.[part])
  return completionOf([
    title,
    firstName,
    lastName,
    address?.additionalInfo,
    birthDate,
    gender,
    hasAddress,
    address?.email,
    address?.mobile,
    extra,
  ])
}

/** The brand asks for less: a name, a card, and `extra`. */
export const brandCompletion = ({ firstName, lastName, identifierNumber }: Customer, extra: boolean) =>
  completionOf([firstName, lastName, identifierNumber !== null, extra])
