/** Any record that says where someone or something is. */
export interface Address {
  firstName?: string | null
  lastName?: string | null
  streetPrefix?: string | null
  street?: string | null
  house?: string | null
  apartmentNumber?: string | null
  postalCode?: string | null
  city?: string | null
  countryName?: string | null
  regionName?: string | null
  email?: string | null
  mobile?: string | null
  additionalInfo?: string | null
}

export interface AddressFormatOptions {
  includeName?: boolean
  includePostalCode?: boolean
  includeCountry?: boolean
  includeRegion?: boolean
  includeEmail?: boolean
  includeMobile?: boolean
  includeAdditionalInfo?: boolean
  separator?: string
}

const join = (parts: readonly (string | null | undefined | false)[], separator = ' ') =>
  parts
    .map((part) => (part || '').trim())
    .filter(Boolean)
    .join(separator)

/** Street and city, and what else is asked for, a line each. */
export const formatAddress = (address: Address, options: AddressFormatOptions = { includePostalCode: true }) =>
  join(
    [
      options.includeName && formatFullName(address),
      streetLine(address),
      join([options.includePostalCode && address.postalCode, address.city]),
      options.includeCountry && join([address.countryName, options.includeRegion && address.regionName]),
      options.includeEmail && address.email,
      options.includeMobile && address.mobile,
      options.includeAdditionalInfo && address.additionalInfo,
    ],
    options.separator ?? '\n',
  )

const streetLine = ({ streetPrefix, street, house, apartmentNumber }: Address) =>
  street?.trim() && join([streetPrefix, street, join([house, apartmentNumber], '/')])

/** The middle name isn't shown. */
export const formatFullName = ({ firstName, lastName }: Pick<Address, 'firstName' | 'lastName'>) =>
  join([firstName, lastName])
