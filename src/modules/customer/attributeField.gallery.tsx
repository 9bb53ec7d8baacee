import { VyrAttributeDatabaseModel } from '../../core/reference/attributes'
import { services } from '../../core/services'
import { FormView } from '../../core/ui/fields/FormView'
import { Form } from '../../core/ui/fields/form'
import { FormValidators } from '../../core/ui/fields/formValidators'
import type { Examples } from '../../gallery/examples'
import { attributeField } from './attributeField'

services.lazy(
  FormValidators,
  () => new FormValidators({ parameter: async () => null, passwordPolicies: async () => [] }),
)

const example = (values: Partial<VyrAttributeDatabaseModel>, stored: string) =>
  attributeField(new VyrAttributeDatabaseModel({ code: 'EXAMPLE', ...values }), stored).view

export default {
  'What the programme has added to a member': (
    <FormView form={new Form(() => {})}>
      {example({ name: 'Kennzeichen', valueType: 'S', regex: '^[A-ZÄÖÜ]{1,3}-[A-Z]{1,2} \\d{1,4}$' }, 'K-RU 2 7')}
      {example({ name: 'Führerschein seit', valueType: 'D' }, '2008-05-14')}
      {example({ name: 'Letzte Inspektion', valueType: 'C' }, '2026-11-30 08:05:00')}
    </FormView>
  ),
} satisfies Examples
