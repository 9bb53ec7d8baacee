import { double, optional, text } from '../database/fields'

/** A postal address with its contact data, as the back ends give it for members, partners and organisations. */
export const addressFields = {
  firstName: optional(text()),
  middleName: optional(text()),
  lastName: optional(text()),
  street: optional(text()),
  streetPrefix: optional(text()),
  house: optional(text()),
  apartmentNumber: optional(text()),
  postalCode: optional(text()),
  city: optional(text()),
  region: optional(text()),
  regionName: optional(text()),
  country: optional(text()),
  countryName: optional(text()),
  email: optional(text()),
  phone: optional(text()),
  mobile: optional(text()),
  fax: optional(text()),
  additionalInfo: optional(text()),
  latitude: optional(double()),
  longitude: optional(double()),
}
