import { firstValueFrom } from 'rxjs'
import {
  CountriesRepository,
  VyrCountryDatabaseModel,
  VyrCountryRegionDatabaseModel,
} from '../../../core/reference/countries'
import { CountryPickerField, RegionPickerField } from '../../../core/reference/pickers/fields'
import { services } from '../../../core/services'
import { sideValue } from '../../../core/sideValue'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { TextField } from '../../../core/ui/fields/TextField'
import { useField } from '../../../core/ui/fields/useField'
import { addressInputs } from '../addressInputs'
import type { Address } from '../customer'
import type { PostalAddress } from '../customerBackend'
import type { AddressPart } from '../profileCompletion'
import styles from './addressForm.module.css'

const labels = {
  city: 'city',
  street: 'street',
  house: 'house',
  apartmentNumber: 'apartment',
  postalCode: 'postal_code',
} as const
type Place = keyof typeof labels

/** What is asked of one part of the address. */
export interface PartRule {
  optional: boolean
  editable?: boolean
  pattern?: string | null
}
export type PartRules = Readonly<Record<AddressPart, PartRule>>

export type AddressFields = Record<Place, Field<string>> & {
  country: Field<VyrCountryDatabaseModel | null>
  region: Field<VyrCountryRegionDatabaseModel | null>
}

/** They begin with `address`, and a region never stays behind when its country goes. */
export async function makeAddressFields(address: Partial<Address> | null | undefined, rules: PartRules) {
  const validators = services.get(FormValidators)
  const lists = services.get(CountriesRepository)
  const [countries, regions] = await Promise.all([
    firstValueFrom(sideValue(lists.countries.watch(), [])),
    firstValueFrom(sideValue(lists.regions.watch(), [])),
  ])
  const typed = (place: Place) =>
    new Field(address?.[place] ?? '', validators.pattern(rules[place].pattern, { optional: rules[place].optional }))
  const chosen = (part: 'country' | 'region') => (rules[part].optional ? null : validators.required())
  const { country, countryName, region, regionName } = address ?? {}
  // One that the lists lack, or that couldn't be fetched, stays until the member changes it.
  const presentCountry = country
    ? (countries.find(({ code }) => code === country) ??
      new VyrCountryDatabaseModel({ code: country, name: countryName ?? country }))
    : null
  const presentRegion = region
    ? (regions.find(({ code }) => code === region) ??
      new VyrCountryRegionDatabaseModel({ code: region, name: regionName ?? region, countryCode: country ?? null }))
    : null
  const fields: AddressFields = {
    city: typed('city'),
    street: typed('street'),
    house: typed('house'),
    apartmentNumber: typed('apartmentNumber'),
    postalCode: typed('postalCode'),
    country: new Field<VyrCountryDatabaseModel | null>(presentCountry, chosen('country')),
    region: new Field<VyrCountryRegionDatabaseModel | null>(presentRegion, chosen('region')),
  }
  fields.country.subscribe(() => {
    if (fields.region.value?.countryCode !== fields.country.value?.code) fields.region.value = null
  })
  return fields
}

/** What the member has typed and chosen; null for what he left empty. */
export function addressOf({ country, region, ...typed }: AddressFields): PostalAddress {
  const text = (place: Place) => typed[place].value || null
  return {
    city: text('city'),
    street: text('street'),
    house: text('house'),
    apartmentNumber: text('apartmentNumber'),
    postalCode: text('postalCode'),
    country: country.value?.code ?? null,
    region: region.value?.code ?? null,
  }
}

interface Props {
  fields: AddressFields
  rules: PartRules
  texts: 'customer.address_change' | 'customer.address_choose'
  /** The phone may fill in what it knows of the member. */
  isOwn?: boolean
}

export function AddressForm({ fields, rules, texts, isOwn = false }: Props) {
  useField(fields.country)
  const labelled = (part: AddressPart, label: 'country' | 'region' | (typeof labels)[Place]) => {
    const name = t(`${texts}.${label}`)
    return {
      name: `${label}_field`,
      label: rules[part].optional ? name : t('core.common.required_field', { field: name }),
    }
  }
  const isFixed = (part: AddressPart) => rules[part].editable === false
  return (
    <>
      {(Object.keys(labels) as Place[]).map((place) => (
        <TextField
          key={place}
          {...labelled(place, labels[place])}
          {...addressInputs[place]}
          autoComplete={isOwn ? addressInputs[place].autoComplete : undefined}
          field={fields[place]}
          readOnly={isFixed(place)}
        />
      ))}
      <CountryPickerField {...labelled('country', 'country')} field={fields.country} disabled={isFixed('country')} />
      <RegionPickerField
        {...labelled('region', 'region')}
        field={fields.region}
        countryCode={fields.country.value?.code}
        disabled={isFixed('region')}
      />
      <p className={styles.note}>{t('core.common.required_info')}</p>
    </>
  )
}
