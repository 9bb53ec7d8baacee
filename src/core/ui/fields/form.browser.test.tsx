import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sheet } from '../../navigation/route'
import { SheetView } from '../screens/SheetView'
import { VyrScreenModel } from '../screens/screenModel'
import { type Close, defineSheet } from '../screens/sheet'
import { CodeField } from './CodeField'
import { FormView } from './FormView'
import { Field, SecretField } from './field'
import { FieldValidator, patternRule } from './fieldValidator'
import { Form } from './form'
import { FormValidators } from './formValidators'
import { ListField } from './ListField'
import { PasswordField } from './PasswordField'
import { PickerField } from './PickerField'
import { SubmitButton } from './SubmitButton'
import { SwitchRow } from './SwitchRow'
import { TextField } from './TextField'

const root = createRoot(document.body.appendChild(document.createElement('div')))
afterEach(() => root.render(null))

test('a form is filled by keyboard alone, says what is wrong, and keeps what was typed when sending fails', async () => {
  const email = new Field('', Promise.resolve(new FieldValidator([patternRule('@', () => 'Es fehlt das @')])))
  const password = new SecretField('')
  const repeated = new SecretField(
    '',
    new FieldValidator([{ check: (v) => v === password.value, message: () => 'Anders' }]),
  )
  const sent: string[] = []
  const form = new Form(async () => void sent.push(email.value))
  root.render(
    <>
      <FormView form={form}>
        <TextField label="E-Mail" kind="email" field={email} />
        <PasswordField label="Passwort" autoComplete="new-password" field={password} />
        <PasswordField label="Wiederholen" autoComplete="new-password" field={repeated} />
      </FormView>
      <SubmitButton form={form}>Weiter</SubmitButton>
    </>,
  )
  await page.getByLabelText('E-Mail').click()
  await userEvent.keyboard('x')
  expect(email.message).toBeNull()
  await userEvent.keyboard('{Enter}a{Enter}b')
  await expect.element(page.getByLabelText('E-Mail')).toHaveAccessibleDescription('Es fehlt das @')

  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('E-Mail')).toHaveFocus()
  await userEvent.keyboard('@y')
  await expect.element(page.getByLabelText('E-Mail')).toHaveAccessibleDescription('')
  await expect.element(page.getByLabelText('Wiederholen')).toHaveAccessibleDescription('Anders')

  password.value = 'b'
  await page.getByRole('button', { name: 'Weiter' }).click()
  expect(sent).toEqual(['x@y'])
  await expect.element(page.getByLabelText('E-Mail')).toHaveValue('x@y')
})

test('a button below a field that was left half filled takes the first tap, and the reason comes after it', async () => {
  const email = new Field('', new FieldValidator([patternRule('@', () => 'Es fehlt das @')]))
  const register = vi.fn()
  root.render(
    <>
      <TextField label="E-Mail" field={email} />
      <button type="button" onClick={register}>
        Registrieren
      </button>
    </>,
  )
  await page.getByLabelText('E-Mail').click()
  await userEvent.keyboard('x')
  await page.getByRole('button', { name: 'Registrieren' }).click({ position: { x: 20, y: 2 } })
  expect(register).toHaveBeenCalledOnce()
  await expect.element(page.getByText('Es fehlt das @')).toBeVisible()
})

test('a tap on “Weiter” shows all that is missing, and leads to the first of it', async () => {
  const required = new FieldValidator()
  const form = new Form(() => expect.fail('sent'))
  const options = [{ value: 'diesel', label: 'Diesel' }]
  root.render(
    <>
      <FormView form={form}>
        <TextField label="Ort" field={new Field('Bonn', required)} />
        <ListField label="Kraftstoff" options={options} field={new Field<readonly string[]>([], required)} />
        <CodeField label="Code" field={new Field('', required)} />
        <SwitchRow field={new Field(false, new FormValidators({} as never).mustAgree())}>Bedingungen</SwitchRow>
      </FormView>
      <SubmitButton form={form}>Weiter</SubmitButton>
    </>,
  )
  const missing = page.getByText('Dieses Feld ist erforderlich')
  await expect.element(page.getByRole('radio', { name: 'Diesel' })).toBeVisible()
  expect(missing.elements()).toEqual([])
  await page.getByRole('button', { name: 'Weiter' }).click()
  await expect.element(page.getByRole('radio', { name: 'Diesel' })).toHaveFocus()
  for (const control of [
    page.getByLabelText('Code'),
    page.getByRole('radiogroup', { name: 'Kraftstoff' }),
    page.getByRole('switch', { name: 'Bedingungen' }),
  ])
    await expect.element(control).toHaveAccessibleDescription('Dieses Feld ist erforderlich')
  expect(missing.elements()).toHaveLength(3)
})

test('Enter leads from the last text to a choice that is still open, and sends nothing while choices follow', async () => {
  const street = new Field('')
  const open = () => expect.fail('opened')
  const country = new Field<string | null>(null)
  const form = new Form(() => expect.fail('sent'))
  root.render(
    <FormView form={form}>
      <TextField label="Ort" field={new Field('')} />
      <PickerField label="Ortsteil" field={new Field<string | null>(null)} text={String} choose={open} />
      <TextField label="Straße" field={street} />
      <PickerField label="Land" field={country} text={String} choose={async () => 'Deutschland'} />
      <PickerField label="Region" field={new Field<string | null>(null)} text={String} choose={open} />
    </FormView>,
  )
  const typed = page.getByLabelText('Straße')
  await expect.element(typed).toHaveAttribute('enterkeyhint', 'next')
  await page.getByLabelText('Ort', { exact: true }).fill('Bonn')
  await userEvent.keyboard('{Enter}Am Markt{Enter}')
  expect(street.value).toBe('Am Markt')
  await expect.poll(() => country.value).toBe('Deutschland')

  await expect.element(typed).toHaveAttribute('enterkeyhint', 'done')
  await typed.click()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('button', { name: 'Land' })).toHaveFocus()

  root.render(
    <FormView form={form}>
      <TextField label="PLZ" field={new Field('')} />
      <PickerField label="Land" field={country} text={String} choose={open} disabled />
    </FormView>,
  )
  const code = page.getByLabelText('PLZ')
  await code.fill('53111')
  await userEvent.keyboard('{Enter}')
  await expect.element(code).not.toHaveFocus()
})

test('a sheet sends its form when all of it is right, and else says what isn’t', async () => {
  class NameModel extends VyrScreenModel {
    readonly name = new Field('Miriam', new FieldValidator())
    readonly form: Form
    constructor(close: Close<string>) {
      super()
      this.form = new Form(() => close(this.name.value))
    }
  }
  const view = defineSheet<void, string, NameModel>({
    model: (_, close) => new NameModel(close),
    title: () => 'Name ändern',
    form: (model) => model.form,
    body: ({ model }) => <TextField label="Vorname" field={model.name} />,
  })
  const answers: unknown[] = []
  root.render(
    <SheetView
      kind={sheet('name')}
      sheet={view.sheet as never}
      args={undefined}
      close={(name) => answers.push(name)}
    />,
  )
  const done = page.getByRole('button', { name: 'Fertig' })
  await page.getByLabelText('Vorname').fill('')
  await done.click()
  await expect.element(page.getByText('Dieses Feld ist erforderlich')).toBeVisible()
  await expect.element(page.getByLabelText('Vorname')).toHaveFocus()
  await page.getByLabelText('Vorname').fill('Mira')
  await done.click()
  await expect.poll(() => answers).toEqual(['Mira'])
})
