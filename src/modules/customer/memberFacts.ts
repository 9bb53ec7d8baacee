import { formatFullName } from '../../core/format/address'
import { formatDate } from '../../core/format/dates'
import type { Sheet } from '../../core/navigation/route'
import type { VyrDictionaryDatabaseModel } from '../../core/reference/dictionaries'
import type { VyrRegistrationFormDatabaseModel } from '../../core/reference/registrationForms'
import type { Customer } from './customer'
import {
  customerBirthDateChange,
  customerCityChange,
  customerEmailChange,
  customerGenderChange,
  customerNamesChange,
  customerPhoneChange,
  customerTitleChange,
} from './routes'

export interface Names {
  titles: VyrDictionaryDatabaseModel | null
  genders: VyrDictionaryDatabaseModel | null
}

/** One thing that the programme knows of a member: the profile shows it, and its completion asks for it. */
interface Fact<Text extends string> {
  text: Text
  /** As analytics name its button, where that isn't its text. */
  name?: string
  /** As its key names it, where that isn't its text. */
  view?: string
  isGiven: (customer: Customer) => unknown
  read: (customer: Customer, names: Names) => string | null | undefined
  /** Whose rules say whether the member may change it. */
  properties: readonly string[]
  sheet: Sheet<void, void>
}

export const infoFacts: readonly Fact<'title' | 'full_name' | 'gender' | 'city' | 'birth_date'>[] = [
  {
    text: 'title',
    isGiven: ({ title }) => title,
    read: ({ title }, { titles }) => titles?.nameOf(title),
    properties: ['title'],
    sheet: customerTitleChange,
  },
  {
    text: 'full_name',
    view: 'names',
    isGiven: ({ firstName, lastName }) => firstName && lastName,
    read: formatFullName,
    properties: ['firstName', 'lastName'],
    sheet: customerNamesChange,
  },
  {
    text: 'gender',
    isGiven: ({ gender }) => gender,
    read: ({ gender }, { genders }) => genders?.nameOf(gender),
    properties: ['gender'],
    sheet: customerGenderChange,
  },
  {
    text: 'city',
    name: 'city_of_residence',
    isGiven: ({ address }) => address?.additionalInfo,
    read: ({ address }) => address?.additionalInfo,
    properties: ['city'],
    sheet: customerCityChange,
  },
  {
    text: 'birth_date',
    isGiven: ({ birthDate }) => birthDate,
    read: ({ birthDate }) => birthDate && formatDate(birthDate),
    properties: ['birthDate'],
    sheet: customerBirthDateChange,
  },
]

export const contactFacts: readonly Fact<'email' | 'phone_number'>[] = [
  {
    text: 'email',
    isGiven: ({ address }) => address?.email,
    read: ({ address }) => address?.email,
    properties: ['address.email'],
    sheet: customerEmailChange,
  },
  {
    text: 'phone_number',
    view: 'phone',
    isGiven: ({ address }) => address?.mobile,
    read: ({ address }) => address?.mobile,
    properties: ['address.mobile'],
    sheet: customerPhoneChange,
  },
]

/** Without a word of the programme's form the member may change all of it. */
export const isEditable = (form: VyrRegistrationFormDatabaseModel | null, properties: readonly string[]) =>
  properties.some((property) => form?.field(property)?.editable !== false)
