import type { Examples } from '../../../gallery/examples'
import { CodeField } from './CodeField'
import { FormView } from './FormView'
import { Field, SecretField } from './field'
import { FieldValidator, patternRule } from './fieldValidator'
import { Form } from './form'
import { PasswordField } from './PasswordField'
import { SubmitButton } from './SubmitButton'
import { TextField } from './TextField'

const required = new FieldValidator()
const email = new FieldValidator([patternRule('^\\S+@\\S+\\.\\S+$', () => 'Ungültige E-Mail-Adresse')])
const policies = new FieldValidator([
  patternRule('.{8,}', () => 'Mindestens 8 Zeichen'),
  patternRule('\\d', () => 'Mindestens eine Ziffer'),
])
const form = new Form(() => {})

export default {
  'A form': (
    <>
      <FormView form={form}>
        <TextField label="Vorname" kind="name" autoComplete="given-name" field={new Field('', required)} />
        <TextField label="E-Mail" kind="email" field={new Field('miriam@post', email)} />
        <TextField label="Kartennummer" kind="digits" placeholder="16 Ziffern" field={new Field('')} />
        <PasswordField
          label="Neues Passwort"
          autoComplete="new-password"
          showPolicyChecklist
          field={new SecretField('geheim', policies)}
        />
        <TextField
          label="Kommentar"
          lines={3}
          maxLines={20}
          maxLength={800}
          counter
          field={new Field('Gerne wieder')}
        />
      </FormView>
      <SubmitButton form={form}>Weiter</SubmitButton>
    </>
  ),
  'Code, disabled field, field without copying': (
    <>
      <CodeField label="Code" field={new Field('123')} />
      <br />
      <TextField label="Programm" disabled field={new Field('Ruvo Extras')} />
      <br />
    </>
  ),
} satisfies Examples
