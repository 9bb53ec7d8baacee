import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import { SubmitButton } from '../../../core/ui/fields/SubmitButton'
import { TextField } from '../../../core/ui/fields/TextField'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { FormPage } from '../../authorization/FormPage'
import { leaveByLogOut } from '../../authorization/leaveByLogOut'
import { CustomerService } from '../../customer/customerService'

class OtpSetupScreenModel extends VyrScreenModel {
  readonly phone = new Field('', services.get(FormValidators).phone())
  readonly form = new Form(() => this.#save())
  readonly #close: Close<boolean>

  constructor(close: Close<boolean>) {
    super()
    this.#close = close
  }

  async #save() {
    let saved = false
    await this.act(async () => {
      saved = await services.get(CustomerService).changeMobile(this.phone.value)
    })
    if (saved) this.#close(true)
  }

  override mayLeave() {
    return leaveByLogOut((logOut) => this.act(logOut), {
      title: t('ext.core.otp_setup.cancel.title'),
      message: t('ext.core.otp_setup.cancel.message'),
      confirmLabel: t('ext.core.otp_setup.cancel.logout'),
      cancelLabel: t('ext.core.otp_setup.cancel.cancel'),
    })
  }
}

/** Codes go to the member's phone, so the programme wants its number. */
export const OtpSetupScreen = defineScreen({
  model: (_: void, close: Close<boolean>) => new OtpSetupScreenModel(close),
  title: () => '',
  public: true,
  kind: 'form',
  bar: 'close',
  body: ({ model }) => (
    <FormPage form={model.form} headline={t('ext.core.otp_setup.message')}>
      <TextField
        name="phone_field"
        label={t('core.common.required_field', { field: t('ext.core.otp_setup.mobile_phone') })}
        kind="phone"
        placeholder={t('ext.core.otp_setup.mobile_phone_placeholder')}
        hint={t('ext.core.otp_setup.mobile_phone_hint')}
        field={model.phone}
      />
      <p>{t('core.common.required_info')}</p>
    </FormPage>
  ),
  panel: ({ model }) => (
    <SubmitButton name="send_button" form={model.form}>
      {t('ext.core.otp_setup.action')}
    </SubmitButton>
  ),
})
