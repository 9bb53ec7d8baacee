import { isoDate } from '../../../core/format/dates'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { DateField } from '../../../core/ui/fields/DateField'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { FormPage } from '../../authorization/FormPage'
import { CustomerService } from '../../customer/customerService'

class BirthDateSetupScreenModel extends VyrScreenModel {
  readonly birthDate = new Field<Date | null>(null, services.get(FormValidators).minimumAge({ optional: true }))
  readonly form = new Form(() => this.#save())
  readonly #close: Close<boolean>

  constructor(close: Close<boolean>) {
    super()
    this.#close = close
  }

  async #save() {
    const { value } = this.birthDate
    let saved = value === null
    if (value)
      await this.act(async () => {
        saved = await services.get(CustomerService).change((backend) => backend.changeBirthDate(isoDate(value)))
      })
    if (saved) this.#close(true)
  }

  /** The date is the member's own affair: leaving is an answer too. */
  override mayLeave() {
    this.#close(true)
    return false
  }
}

export const BirthDateSetupScreen = defineScreen({
  model: (_: void, close: Close<boolean>) => new BirthDateSetupScreenModel(close),
  title: () => '',
  public: true,
  kind: 'form',
  bar: 'close',
  body: ({ model }) => (
    <FormPage form={model.form} headline={t('ext.registration.birth_date.title')}>
      <DateField
        name="birth_date_field"
        label={t('ext.registration.credentials.birth_date')}
        title={t('registration.account.birth_date')}
        field={model.birthDate}
      />
    </FormPage>
  ),
  panel: ({ model }) => (
    <SubmitButton name="birth_date_setup_submit_button" view="submit_button" form={model.form}>
      {t('ext.registration.next')}
    </SubmitButton>
  ),
})
