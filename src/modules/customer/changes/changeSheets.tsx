import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { isoDate } from '../../../core/format/dates'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { DateField, usualDates } from '../../../core/ui/fields/DateField'
import { Field, SecretField } from '../../../core/ui/fields/field'
import { InlineDateField } from '../../../core/ui/fields/InlineDateField'
import { PasswordField } from '../../../core/ui/fields/PasswordField'
import { TextField } from '../../../core/ui/fields/TextField'
import { UserSessionService } from '../../authorization/userSessionService'
import { changeSheet } from './changeSheet'
import { changePassword } from './sentOnce'

const change = { doneName: 'change_button', doneView: 'done_button' }

interface NamesSheet {
  texts: 'customer.names_change' | 'ext.customer.names_change'
  /** What the programme's form asks of them; without it each must be there. */
  byForm: boolean
  doneView?: string
}

export const namesChangeSheet = ({ texts, byForm, doneView }: NamesSheet) =>
  changeSheet({
    texts,
    doneName: 'change_button',
    doneView,
    async fields({ customer, validators, rule }) {
      const { firstName, lastName } = await customer()
      const validator = async (property: string) => {
        if (!byForm) return validators.required()
        const { pattern, optional } = await rule(property)
        return validators.pattern(pattern, { optional })
      }
      return {
        firstName: new Field(firstName ?? '', await validator('firstName')),
        lastName: new Field(lastName ?? '', await validator('lastName')),
      }
    },
    body: ({ fields }) => (
      <>
        <TextField
          kind="name"
          name="first_name_field"
          autoComplete="given-name"
          maxLength={100}
          label={t(`${texts}.first_name`)}
          field={fields.firstName}
        />
        <TextField
          kind="name"
          name="last_name_field"
          autoComplete="family-name"
          maxLength={100}
          label={t(`${texts}.last_name`)}
          field={fields.lastName}
        />
      </>
    ),
    send: ({ firstName, lastName }, customers) =>
      customers.change((backend) => backend.changeNames(firstName.value || null, lastName.value || null)),
    done: () => showSuccessSheet(t('customer.names_change.success')),
  })

export const customerNamesChangeSheet = namesChangeSheet({
  texts: 'customer.names_change',
  byForm: true,
  doneView: 'done_button',
})

type BirthDateArguments = { pickerMode: 'inline' | 'sheet' } | void

export const customerBirthDateChangeSheet = changeSheet({
  texts: 'customer.birth_date_change',
  ...change,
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

interface PasswordSheet {
  texts: 'customer.password_change' | 'ext.customer.password_change'
  /** What it says over the old one and over the new one. */
  infos?: () => readonly [string, string]
  done: () => unknown
}

export const passwordChangeSheet = ({ texts, infos, done }: PasswordSheet) =>
  changeSheet({
    texts,
    fields({ validators }) {
      const newPassword = new SecretField('', validators.password())
      return {
        currentPassword: new SecretField('', validators.required()),
        newPassword,
        confirmPassword: new SecretField(
          '',
          validators.matches(() => newPassword.value),
        ),
      }
    },
    body({ fields }) {
      const [ofOld, ofNew] = infos?.() ?? []
      return (
        <>
          {ofOld && <p>{ofOld}</p>}
          <PasswordField
            name="current_password_field"
            autoComplete="current-password"
            label={t(`${texts}.current_password`)}
            field={fields.currentPassword}
          />
          {ofNew && <p>{ofNew}</p>}
          <PasswordField
            name="new_password_field"
            autoComplete="new-password"
            showPolicyChecklist
            label={t(`${texts}.new_password`)}
            field={fields.newPassword}
          />
          <PasswordField
            name="confirm_password_field"
            autoComplete="new-password"
            label={t(`${texts}.confirm_password`)}
            field={fields.confirmPassword}
          />
        </>
      )
    },
    send: ({ newPassword, currentPassword }) => changePassword(newPassword.value, currentPassword.value),
    done,
  })

export const customerPasswordChangeSheet = passwordChangeSheet({
  texts: 'customer.password_change',
  infos: () => [t('customer.password_change.current_password_info'), t('customer.password_change.new_password_info')],
  /** The old one has opened this session. */
  async done() {
    await services.get(UserSessionService).logoutUser()
    await showSuccessSheet(t('customer.password_change.password_changed.message'), {
      title: t('customer.password_change.password_changed.title'),
    })
  },
})
