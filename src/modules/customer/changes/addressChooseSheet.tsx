import { firstValueFrom } from 'rxjs'
import { services } from '../../../core/services'
import { sideValue } from '../../../core/sideValue'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { TextField } from '../../../core/ui/fields/TextField'
import { FormSkeleton } from '../../../core/ui/screens/Skeletons'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../../core/ui/screens/sheet'
import { Address } from '../customer'
import { CustomerService } from '../customerService'
import { type AddressFields, AddressForm, addressOf, makeAddressFields, type PartRules } from './addressForm'
import styles from './addressForm.module.css'

interface Arguments {
  /** Asks who receives what is sent there. */
  withNames: boolean
  address?: Address
}

const names = ['firstName', 'lastName'] as const
const kinds = {
  firstName: { maxLength: 100, label: 'first_name' },
  lastName: { maxLength: 150, label: 'last_name' },
} as const

const needed = { optional: false }
const free = { optional: true }
const rules: PartRules = {
  street: needed,
  house: needed,
  apartmentNumber: free,
  postalCode: needed,
  city: needed,
  country: free,
  region: free,
}

class AddressChooseSheetModel extends VyrScreenModel {
  readonly form: Form
  readonly names = {} as Record<(typeof names)[number], Field<string>>
  places!: AddressFields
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
    const required = services.get(FormValidators).required()
    for (const name of names) this.names[name] = new Field(address?.[name] ?? customer?.[name] ?? '', required)
    this.places = await makeAddressFields(address, rules)
  }

  #address() {
    const { country, region } = this.places
    const name = ({ value }: Field<string>) => value || null
    return new Address({
      ...addressOf(this.places),
      firstName: name(this.names.firstName),
      lastName: name(this.names.lastName),
      countryName: country.value?.name,
      regionName: region.value?.name,
    })
  }
}

const ChooseForm = ({ model, args }: { model: AddressChooseSheetModel; args: Arguments }) => (
  <>
    {args.withNames && (
      <>
        <h3 className={styles.title}>{t('customer.address_choose.names')}</h3>
        {names.map((name) => (
          <TextField
            key={name}
            kind="name"
            name={`${kinds[name].label}_field`}
            maxLength={kinds[name].maxLength}
            label={t('core.common.required_field', { field: t(`customer.address_choose.${kinds[name].label}`) })}
            field={model.names[name]}
          />
        ))}
        <h3 className={styles.title}>{t('customer.address_choose.address')}</h3>
      </>
    )}
    <AddressForm fields={model.places} rules={rules} texts="customer.address_choose" />
    <p className={styles.note}>{t('customer.address_choose.message')}</p>
  </>
)

/** An address for one use, such as an order; the member's own stays as it is. */
export const addressChooseSheet = defineSheet<Arguments, Address, AddressChooseSheetModel>({
  model: (args, close) => new AddressChooseSheetModel(args, close),
  texts: 'customer.address_choose',
  title: () => t('customer.address_choose.title'),
  form: ({ form }) => form,
  doneName: 'change_button',
  doneView: 'done_button',
  loading: () => <FormSkeleton fields={6} />,
  body: ChooseForm,
})
