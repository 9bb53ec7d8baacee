import type { ReactElement } from 'react'
import { DictionaryItemField } from '../../core/reference/pickers/fields'
import { type TextKey, t } from '../../core/translations/texts'
import { DateField } from '../../core/ui/fields/DateField'
import { Form } from '../../core/ui/fields/form'
import { PasswordField } from '../../core/ui/fields/PasswordField'
import { SubmitButton } from '../../core/ui/fields/SubmitButton'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { TextField, type TextFieldProps } from '../../core/ui/fields/TextField'
import { FormPage } from '../authorization/FormPage'
import type { RegistrationFormData } from './registrationFormData'
import { keptField, type OpenPage } from './registrationPage'

/** "firstName" is "first_name_field". */
const viewOf = (name: string) => `${name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)}_field`

type Ask = (formData: RegistrationFormData, label: string) => ReactElement | null

const text =
  (
    name: 'firstName' | 'lastName' | 'mobilePhone' | 'email' | 'username' | 'identifier' | 'identifierSecretNo',
    props: Partial<TextFieldProps>,
  ): Ask =>
  (formData, label) => (
    <TextField key={name} name={viewOf(name)} label={label} field={keptField(formData, name, '')} {...props} />
  )

const newPassword =
  (name: 'password' | 'confirmPassword'): Ask =>
  (formData, label) => (
    <PasswordField
      key={name}
      name={viewOf(name)}
      label={label}
      autoComplete="new-password"
      showPolicyChecklist={name === 'password'}
      field={keptField(formData, name, '')}
    />
  )

const choice =
  (name: 'title' | 'gender' | 'city', dictionaryCode: string): Ask =>
  (formData, label) => (
    <DictionaryItemField
      key={name}
      name={viewOf(name)}
      label={label}
      dictionaryCode={dictionaryCode}
      search={name === 'city'}
      field={keptField(formData, name, null)}
    />
  )

/** How a newcomer is asked for each thing. */
const asks = {
  title: choice('title', 'TITLES'),
  gender: choice('gender', 'GENDERS'),
  city: choice('city', 'CITIES'),
  firstName: text('firstName', { kind: 'name', autoComplete: 'given-name', maxLength: 200 }),
  lastName: text('lastName', { kind: 'name', autoComplete: 'family-name', maxLength: 200 }),
  mobilePhone: (formData, label) =>
    text('mobilePhone', {
      kind: 'phone',
      placeholder: t('ext.registration.identity.mobile_phone_placeholder'),
      maxLength: 40,
    })(formData, label),
  email: text('email', { kind: 'email', autoComplete: 'username', maxLength: 640 }),
  username: text('username', { autoComplete: 'username', autoCapitalize: 'none', maxLength: 640 }),
  identifier: text('identifier', { kind: 'digits' }),
  identifierSecretNo: text('identifierSecretNo', { kind: 'digits' }),
  password: newPassword('password'),
  confirmPassword: newPassword('confirmPassword'),
  birthDate: (formData, label) => (
    <DateField
      key="birthDate"
      name="birth_date_field"
      label={label}
      title={t('registration.account.birth_date')}
      field={keptField(formData, 'birthDate', null)}
    />
  ),
  useBiometrics: (formData, label) =>
    formData.values.useBiometrics === undefined ? null : (
      <SwitchRow key="useBiometrics" name="biometrics_switch" field={keptField(formData, 'useBiometrics', false)}>
        {label}
      </SwitchRow>
    ),
} satisfies Record<string, Ask>

interface FieldsPage {
  title: TextKey
  /** What it asks for, in this order, each with its label. */
  fields: Partial<Record<keyof typeof asks, TextKey>>
  /** Says how to fill in the last one. */
  hint?: TextKey
  button: { name: string; label: TextKey }
}

/** A page of a registration that only asks. */
export const fieldsPage =
  ({ title, fields, hint, button }: FieldsPage): OpenPage =>
  ({ formData, next }) => {
    const form = new Form(next)
    const views = (Object.entries(fields) as [keyof typeof asks, TextKey][]).map(([name, key]) => {
      const label = t(key, { method: t('core.biometrics.general') })
      const required = formData.validators[name]?.optional === false
      return asks[name](formData, required ? t('core.common.required_field', { field: label }) : label)
    })
    return {
      body: (
        <FormPage form={form} headline={t(title)}>
          {views}
          {hint && <p style={{ whiteSpace: 'pre-line' }}>{t(hint)}</p>}
          <p>{t('core.common.required_info')}</p>
        </FormPage>
      ),
      panel: (
        <SubmitButton name={button.name} view="next_button" form={form}>
          {t(button.label)}
        </SubmitButton>
      ),
    }
  }
