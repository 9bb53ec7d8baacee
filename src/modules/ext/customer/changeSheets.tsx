import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { isoDate } from '../../../core/format/dates'
import { t } from '../../../core/translations/texts'
import { DateField, usualDates } from '../../../core/ui/fields/DateField'
import { Field } from '../../../core/ui/fields/field'
import { InlineDateField } from '../../../core/ui/fields/InlineDateField'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { TextField } from '../../../core/ui/fields/TextField'
import { changeSheet } from '../../customer/changeSheet'

export const ExtCustomerNamesChangeSheet = changeSheet({
  title: 'ext.customer.names_change.title',
  doneName: 'change_button',
  async fields({ customer, validators }) {
    const { firstName, lastName } = await customer()
    return {
      firstName: new Field(firstName ?? '', validators.required()),
      lastName: new Field(lastName ?? '', validators.required()),
    }
  },
  body: ({ fields }) => (
    <>
      <TextField
        kind="name"
        name="first_name_field"
        autoComplete="given-name"
        maxLength={100}
        label={t('ext.customer.names_change.first_name')}
        field={fields.firstName}
      />
      <TextField
        kind="name"
        name="last_name_field"
        autoComplete="family-name"
        maxLength={100}
        label={t('ext.customer.names_change.last_name')}
        field={fields.lastName}
      />
    </>
  ),
  send: ({ firstName, lastName }, customers) =>
    customers.change((backend) => backend.changeNames(firstName.value, lastName.value)),
  done: () => showSuccessSheet(t('customer.names_change.success')),
})

export const ExtCustomerBirthDateChangeSheet = changeSheet({
  title: 'customer.birth_date_change.title',
  doneName: 'change_button',
  doneView: 'done_button',
  async fields({ customer, rule, validators }) {
    const [{ birthDate }, { optional }] = await Promise.all([customer(), rule('birthDate')])
    // Whoever has none has come to give one.
    return { birthDate: new Field(birthDate, validators.minimumAge({ optional: optional && !!birthDate })) }
  },
  body: ({ fields: { birthDate }, args }: { fields: { birthDate: Field<Date | null> }; args: BirthDateArguments }) => {
    const label = t('customer.birth_date_change.birth_date')
    return args?.pickerMode === 'sheet' ? (
      <DateField name="date_picker" label={label} field={birthDate} />
    ) : (
      <InlineDateField label={label} field={birthDate} {...usualDates()} />
    )
  },
  send: ({ birthDate: { value } }, customers) =>
    customers.change((backend) => backend.changeBirthDate(value && isoDate(value))),
  done: () => showSuccessSheet(t('customer.birth_date_change.success')),
})
type BirthDateArguments = { pickerMode: 'inline' | 'sheet' } | void

export const ExtCustomerPasswordChangeSheet = changeSheet({
  title: 'ext.customer.password_change.title',
  fields({ validators }) {
    const newPassword = new Field('', validators.password())
    return {
      currentPassword: new Field('', validators.required()),
      newPassword,
      confirmPassword: new Field(
        '',
        validators.matches(() => newPassword.value),
      ),
    }
  },
  body: ({ fields }) => (
    <>
      <PasswordField
        name="current_password_field"
        autoComplete="current-password"
        label={t('ext.customer.password_change.current_password')}
        field={fields.currentPassword}
      />
      <PasswordField
        name="new_password_field"
        autoComplete="new-password"
        showPolicyChecklist
        label={t('ext.customer.password_change.new_password')}
        field={fields.newPassword}
      />
      <PasswordField
        name="confirm_password_field"
        autoComplete="new-password"
        label={t('ext.customer.password_change.confirm_password')}
        field={fields.confirmPassword}
      />
    </>
  ),
  send: ({ newPassword, currentPassword }, customers) =>
    customers.changePassword(newPassword.value, currentPassword.value),
  done: () => showSuccessSheet(t('ext.customer.password_change.success')),
})
