import { map } from 'rxjs'
import { bool, list, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { listResource } from '../network/resource'

/** What a form asks for one property of a member, such as "firstName". */
export class VyrRegistrationFormFieldDatabaseModel extends defineModel('VyrRegistrationFormFieldDatabaseModel', () => ({
  property: text({ required: true }),
  name: optional(text()),
  description: optional(text()),
  mandatory: optional(bool()),
  editable: optional(bool()),
  pattern: optional(text()),
})) {}

export class VyrRegistrationFormDatabaseModel extends defineModel(
  'VyrRegistrationFormDatabaseModel',
  () => ({
    name: text({ required: true }),
    description: optional(text()),
    fields: optional(list(VyrRegistrationFormFieldDatabaseModel)),
  }),
  { id: 'name', boundTo: 'programme' },
) {
  /** What it asks for this property, such as "address.city". */
  field(property: string) {
    return this.fields?.find((field) => field.property === property)
  }
}

export class RegistrationFormsRepository {
  readonly forms = listResource(VyrRegistrationFormDatabaseModel, () => ({
    client: 'platform',
    path: '/enrollment-validation',
  }))

  /** The form that registration and profile go by; null where the programme has none. */
  watchForm() {
    return this.forms.watch().pipe(map(([first]) => first ?? null))
  }
}
