import { firstValueFrom } from 'rxjs'
import {
  CountriesRepository,
  VyrCountryDatabaseModel,
  VyrCountryRegionDatabaseModel,
} from '../../core/reference/countries'
import { CountryPickerField, RegionPickerField } from '../../core/reference/pickers/fields'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { Field } from '../../core/ui/fields/field'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import { TextField } from '../../core/ui/fields/TextField'
import { useField } from '../../core/ui/fields/useField'
import { FormSkeleton } from '../../core/ui/screens/Skeletons'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import styles from './addressChooseSheet.module.css'
import { Address } from './customer'
import { CustomerService } from './customerService'

interface Arguments {
  /** Asks who receives what is sent there. */
  withNames: boolean
  address?: Address
}

const names = ['firstName', 'lastName'] as const
const places = ['street', 'house', 'apartmentNumber', 'postalCode', 'city'] as const
type Typed = (typeof names)[number] | (typeof places)[number]

class AddressChooseSheetModel extends VyrScreenModel {
  readonly form: Form
  readonly fields = {} as Record<Typed, Field<string>>
  readonly country = new Field<VyrCountryDatabaseModel | null>(null)
  readonly region = new Field<VyrCountryRegionDatabaseModel | null>(null)
  readonly #args: Arguments

  constructor(args: Arguments, close: Close<Address>) {
    super()
    this.#args = args
    this.form = new Form(() => close(this.#address()))
  }

  /** Whoever has no address yet begins with an empty form. */
  override async load() {
    const customer = await firstValueFrom(sideValue(services.get(CustomerService).watchCustomer(), null))
    const address = this.#args.address ?? customer?.address
    const start = {
      ...address,
      firstName: address?.firstName ?? customer?.firstName,
      lastName: address?.lastName ?? customer?.lastName,
    }
    const required = services.get(FormValidators).required()
    for (const name of [...names, ...places])
      this.fields[name] = new Field(start[name] ?? '', name === 'apartmentNumber' ? null : required)

    const lists = services.get(CountriesRepository)
    const [countries, regions] = await Promise.all([
      firstValueFrom(sideValue(lists.countries.watch(), [])),
      firstValueFrom(sideValue(lists.regions.watch(), [])),
    ])
    // What the lists don't know, or can't be had, stays as it is.
    const { country, region } = address ?? {}
    if (country)
      this.country.value =
        countries.find(({ code }) => code === country) ??
        new VyrCountryDatabaseModel({ code: country, name: address?.countryName ?? country })
    if (region)
      this.region.value =
        regions.find(({ code }) => code === region) ??
        new VyrCountryRegionDatabaseModel({ code: region, name: address?.regionName ?? region, countryCode: country })
    this.own(
      this.country.subscribe(() => {
        if (this.region.value?.countryCode !== this.country.value?.code) this.region.value = null
      }),
    )
  }

  #address() {
    const typed = Object.fromEntries(
      Object.entries(this.fields).map(([name, { value }]) => [name, value.trim() || null]),
    )
    const [country, region] = [this.country.value, this.region.value]
    return new Address({
      ...typed,
      country: country?.code,
      countryName: country?.name,
      region: region?.code,
      regionName: region?.name,
    })
  }
}

const kinds = {
  firstName: { kind: 'name', maxLength: 100, label: 'first_name' },
  lastName: { kind: 'name', maxLength: 150, label: 'last_name' },
  street: { maxLength: 300, label: 'street' },
  house: { maxLength: 10, label: 'house' },
  apartmentNumber: { maxLength: 20, label: 'apartment' },
  postalCode: { maxLength: 10, label: 'postal_code' },
  city: { kind: 'name', maxLength: 50, label: 'city' },
} as const

function AddressForm({ model, args }: { model: AddressChooseSheetModel; args: Arguments }) {
  useField(model.country)
  const typed = (name: Typed) => {
    const { label, ...field } = kinds[name]
    return (
      <TextField
        key={name}
        name={`${label}_field`}
        label={t(`customer.address_choose.${label}`) + (name === 'apartmentNumber' ? '' : ' *')}
        field={model.fields[name]}
        {...field}
      />
    )
  }
  return (
    <>
      {args.withNames && (
        <>
          <h3 className={styles.title}>{t('customer.address_choose.names')}</h3>
          {names.map(typed)}
          <h3 className={styles.title}>{t('customer.address_choose.address')}</h3>
        </>
      )}
      {places.map(typed)}
      <CountryPickerField name="country_field" label={t('customer.address_choose.country')} field={model.country} />
      <RegionPickerField
        name="region_field"
        label={t('customer.address_choose.region')}
        field={model.region}
        countryCode={model.country.value?.code}
      />
      <p className={styles.note}>{t('core.common.required_info')}</p>
      <p className={styles.note}>{t('customer.address_choose.message')}</p>
    </>
  )
}

/** An address for one use, such as an order; the member's own stays as it is. */
export const addressChooseSheet = defineSheet<Arguments, Address, AddressChooseSheetModel>({
  model: (args, close) => new AddressChooseSheetModel(args, close),
  title: () => t('customer.address_choose.title'),
  form: ({ form }) => form,
  doneName: 'change_button',
  doneView: 'done_button',
  loading: () => <FormSkeleton fields={6} />,
  body: AddressForm,
})
