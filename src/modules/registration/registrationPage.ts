import type { ReactNode } from 'react'
import { Field, SecretField } from '../../core/ui/fields/field'
import type { Act } from '../../core/ui/screens/screenModel'
import type { RegistrationFormData, RegistrationValues } from './registrationFormData'

/** What each page of a registration works with. */
export interface Registration {
  formData: RegistrationFormData
  next: () => unknown
  act: Act
}

export interface RegistrationPage {
  body: ReactNode
  /** The button that leads on. */
  panel: ReactNode
}

/** Runs each time that the newcomer comes to the page. */
export type OpenPage = (registration: Registration) => RegistrationPage

type Kept<N extends keyof RegistrationValues> = NonNullable<RegistrationValues[N]>
/** Only texts and switches have a value that stands for nothing. */
type Shown<N extends keyof RegistrationValues> = Kept<N> extends string | boolean ? Kept<N> : Kept<N> | null

/** A field that finds again what was in it when its page showed before. */
export function keptField<N extends keyof RegistrationValues>(
  { values, validators }: RegistrationFormData,
  name: N,
  empty: Shown<N>,
) {
  const field = new Field<Shown<N>>((values[name] as Shown<N>) ?? empty, validators[name] ?? null)
  field.changes.subscribe((value) => {
    values[name] = (value ?? undefined) as RegistrationValues[N]
  })
  return field
}

/** The same for what only he knows. */
export function keptSecret(
  { values, validators }: RegistrationFormData,
  name: 'password' | 'confirmPassword' | 'identifierSecretNo',
) {
  const field = new SecretField(values[name] ?? '', validators[name] ?? null)
  field.changes.subscribe((value) => {
    values[name] = value
  })
  return field
}
