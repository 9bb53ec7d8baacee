import { firstValueFrom } from 'rxjs'
import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { ApiNotFoundException } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { TextField } from '../../../core/ui/fields/TextField'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { type Close, defineSheet } from '../../../core/ui/screens/sheet'
import { CustomerService } from '../../customer/customerService'

class ExtCustomerNamesChangeSheetModel extends VyrScreenModel {
  firstName = new Field('')
  lastName = new Field('')
  readonly form = new Form(() => this.#change())
  readonly #close: Close<void>

  constructor(close: Close<void>) {
    super()
    this.#close = close
  }

  override async load() {
    const customer = await firstValueFrom(services.get(CustomerService).watchCustomer())
    if (!customer) throw new ApiNotFoundException('NOT_FOUND', null)
    const required = services.get(FormValidators).required()
    this.firstName = new Field(customer.firstName ?? '', required)
    this.lastName = new Field(customer.lastName ?? '', required)
  }

  async #change() {
    const [firstName, lastName] = [this.firstName.value, this.lastName.value]
    let changed = false
    await this.act(async () => {
      changed = await services.get(CustomerService).change((backend) => backend.changeNames(firstName, lastName))
    })
    if (!changed) return
    this.#close()
    await showSuccessSheet(t('customer.names_change.success'))
  }
}

export const ExtCustomerNamesChangeSheet = defineSheet({
  model: (_: void, close: Close<void>) => new ExtCustomerNamesChangeSheetModel(close),
  title: () => t('ext.customer.names_change.title'),
  form: (model) => model.form,
  body: ({ model }) => (
    <>
      <TextField
        kind="name"
        name="first_name_field"
        autoComplete="given-name"
        maxLength={100}
        label={t('ext.customer.names_change.first_name')}
        field={model.firstName}
      />
      <TextField
        kind="name"
        name="last_name_field"
        autoComplete="family-name"
        maxLength={100}
        label={t('ext.customer.names_change.last_name')}
        field={model.lastName}
      />
    </>
  ),
})
