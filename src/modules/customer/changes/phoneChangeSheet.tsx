import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { t } from '../../../core/translations/texts'
import { Field } from '../../../core/ui/fields/field'
import { TextField } from '../../../core/ui/fields/TextField'
import { changeSheet } from './changeSheet'

export const customerPhoneChangeSheet = changeSheet({
  texts: 'customer.phone_change',
  doneName: 'change_button',
  doneView: 'done_button',
  async fields({ customer, rule, validators }) {
    const [{ address }, asked] = await Promise.all([customer(), rule('address.mobile')])
    return { mobile: new Field(address?.mobile ?? '', await validators.phone(asked)) }
  },
  body: ({ fields }) => (
    <TextField
      kind="phone"
      name="phone_field"
      maxLength={100}
      label={t('customer.phone_change.mobile_phone')}
      field={fields.mobile}
    />
  ),
  send: ({ mobile }, customers) => customers.changeMobile(mobile.value || null),
  done: () => showSuccessSheet(t('customer.phone_change.success')),
})
