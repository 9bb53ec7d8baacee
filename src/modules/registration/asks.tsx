import type { ReactElement } from 'react'
import { distinctUntilChanged, map, skip } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import type { VyrCountryDatabaseModel, VyrCountryRegionDatabaseModel } from '../../core/reference/countries'
import { CountryPickerField, DictionaryItemField, RegionPickerField } from '../../core/reference/pickers/fields'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { DateField } from '../../core/ui/fields/DateField'
import type { Field } from '../../core/ui/fields/field'
import { PasswordField } from '../../core/ui/fields/PasswordField'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { TextField, type TextFieldProps } from '../../core/ui/fields/TextField'
import { useField } from '../../core/ui/fields/useField'
import { IconButton } from '../../core/ui/IconButton'
import { addressInputs } from '../customer/addressInputs'
import { identifierScanner } from '../identifiers/routes'
import type { RegistrationFormData, RegistrationValues } from './registrationFormData'
import { keptField, keptSecret } from './registrationPage'

/** "firstName" is "first_name_field"; what the page says already is left out, as in "city_field" for "addressCity". */
const viewOf = (name: string) =>
  `${name
    .replace(/^address|No$/g, '')
    .replace(/(?!^)[A-Z]/g, '_$&')
    .toLowerCase()}_field`.replace('apartment_number', 'apartment')

/** `onChosen` hears that the newcomer has chosen something, where he does. */
type Ask = (
  formData: RegistrationFormData,
  label: string,
  onChosen: () => void,
  more: { hint?: string; longestName?: number },
) => ReactElement | null

type Typed = {
  [Name in keyof RegistrationValues]-?: string extends RegistrationValues[Name] ? Name : never
}[keyof RegistrationValues]

const text =
  (name: Typed, props: Partial<TextFieldProps>): Ask =>
  (formData, label, _, { hint }) => (
    <TextField
      key={name}
      name={viewOf(name)}
      label={label}
      hint={hint}
      field={keptField(formData, name, '')}
      {...props}
    />
  )

const personName =
  (name: 'firstName' | 'lastName', autoComplete: 'given-name' | 'family-name'): Ask =>
  (formData, label, onChosen, more) =>
    text(name, { kind: 'name', autoComplete, maxLength: more.longestName })(formData, label, onChosen, more)

const secret =
  (name: 'password' | 'confirmPassword'): Ask =>
  (formData, label) => (
    <PasswordField
      key={name}
      name={viewOf(name)}
      label={label}
      autoComplete="new-password"
      showPolicyChecklist={name === 'password'}
      field={keptSecret(formData, name)}
    />
  )

const choice =
  (name: 'title' | 'gender' | 'city', dictionaryCode: string): Ask =>
  (formData, label, onChosen) => {
    const field = keptField(formData, name, null)
    field.changes.pipe(skip(1)).subscribe((chosen) => chosen && onChosen())
    return (
      <DictionaryItemField
        key={name}
        name={viewOf(name)}
        label={label}
        title={t(`registration.account.${name}_choose`)}
        dictionaryCode={dictionaryCode}
        search={name === 'city'}
        field={field}
      />
    )
  }

interface Place {
  country: Field<VyrCountryDatabaseModel | null>
  region: Field<VyrCountryRegionDatabaseModel | null>
  label: string
}

function CountryAndRegion({ country, region, label }: Place) {
  useField(country)
  return (
    <>
      <CountryPickerField name="country_field" label={label} field={country} />
      <RegionPickerField
        name="region_field"
        label={t('registration.address.region')}
        countryCode={country.value?.code}
        field={region}
      />
    </>
  )
}

/** How a newcomer is asked for each thing. */
export const asks = {
  title: choice('title', 'TITLES'),
  gender: choice('gender', 'GENDERS'),
  city: choice('city', 'CITIES'),
  firstName: personName('firstName', 'given-name'),
  lastName: personName('lastName', 'family-name'),
  mobilePhone: (formData, label, onChosen, more) =>
    text('mobilePhone', {
      kind: 'phone',
      // It goes with the hint, and shows blanks, which the platform doesn't take.
      placeholder: more.hint && t('ext.registration.identity.mobile_phone_placeholder'),
      maxLength: 40,
    })(formData, label, onChosen, more),
  email: text('email', { kind: 'email', autoComplete: 'username', maxLength: 640 }),
  username: text('username', { autoComplete: 'username', autoCapitalize: 'none', maxLength: 200 }),
  identifier(formData, label, _, { hint }) {
    const field = keptField(formData, 'identifier', '')
    const scan = async () => {
      const number = await services.get(NavigationService).pushForResult(identifierScanner)
      if (number !== undefined) field.value = number
    }
    return (
      <TextField
        key="identifier"
        name="identifier_field"
        kind="digits"
        label={label}
        hint={hint}
        maxLength={60}
        field={field}
        suffix={
          <IconButton
            icon="core/scanner_icon"
            label={t('identifiers.scanner.title')}
            name="register_identity_scan_button"
            onClick={scan}
          />
        }
      />
    )
  },
  identifierSecretNo: (formData, label) =>
    formData.asksSecurityCode ? (
      <PasswordField
        key="identifierSecretNo"
        name="identifier_secret_no_field"
        label={label}
        inputMode="numeric"
        autoComplete="off"
        field={keptSecret(formData, 'identifierSecretNo')}
      />
    ) : null,
  password: secret('password'),
  confirmPassword: secret('confirmPassword'),
  birthDate(formData, label, onChosen) {
    const field = keptField(formData, 'birthDate', null)
    field.changes.pipe(skip(1)).subscribe((chosen) => chosen && onChosen())
    return (
      <DateField
        key="birthDate"
        name="birth_date_field"
        label={label}
        hint={!!formData.minimumAge && t('registration.account.birth_date_info', { age: formData.minimumAge })}
        title={t('registration.account.birth_date_choose')}
        field={field}
      />
    )
  },
  addressCity: text('addressCity', addressInputs.city),
  addressStreet: text('addressStreet', addressInputs.street),
  addressHouse: text('addressHouse', addressInputs.house),
  addressApartmentNumber: text('addressApartmentNumber', addressInputs.apartmentNumber),
  addressPostalCode: text('addressPostalCode', { ...addressInputs.postalCode, kind: 'text' }),
  addressCountry(formData, label) {
    const country = keptField(formData, 'addressCountry', null)
    const region = keptField(formData, 'addressRegion', null)
    const codes = country.changes.pipe(
      map((chosen) => chosen?.code),
      distinctUntilChanged(),
      skip(1),
    )
    // A region belongs to its country.
    codes.subscribe(() => {
      region.value = null
    })
    return <CountryAndRegion key="addressCountry" country={country} region={region} label={label} />
  },
  promoterIdentifierNo: text('promoterIdentifierNo', { kind: 'digits' }),
  promotionCode: text('promotionCode', { autoComplete: 'off', maxLength: 200 }),
  useBiometrics: (formData, label) =>
    formData.values.useBiometrics === undefined ? null : (
      <SwitchRow key="useBiometrics" name="biometrics_switch" field={keptField(formData, 'useBiometrics', false)}>
        {label}
      </SwitchRow>
    ),
} satisfies Record<string, Ask>
