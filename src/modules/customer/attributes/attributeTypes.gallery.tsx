import { VyrAttributeDatabaseModel } from '../../../core/reference/attributes'
import { services } from '../../../core/services'
import { FormView } from '../../../core/ui/fields/FormView'
import { Form } from '../../../core/ui/fields/form'
import { FormValidators } from '../../../core/ui/fields/formValidators'
import type { Examples } from '../../../gallery/examples'
import { typeOf } from './attributeTypes'

services.lazy(
  FormValidators,
  () => new FormValidators({ parameter: async () => null, passwordPolicies: async () => [] }),
)

const example = (name: string, stored: string, values: Partial<VyrAttributeDatabaseModel>) => {
  const attribute = new VyrAttributeDatabaseModel({ code: name, name, ...values })
  return typeOf(attribute)?.ask(attribute, stored, null).view
}

export default {
  'What the programme has added to a member': (
    <FormView form={new Form(() => {})}>
      {example('Kennzeichen', 'K-RU 2 7', { valueType: 'S', regex: '^[A-ZÄÖÜ]{1,3}-[A-Z]{1,2} \\d{1,4}$' })}
      {example('Verbrauch auf 100 km', '6.4', { valueType: 'R' })}
      {example('Anhänger', '1', { valueType: 'B' })}
      {example('Interessen', 'Kaffee,Reisen', { valueType: 'L', valuesList: ['Wagenwäsche', 'Kaffee', 'Reisen'] })}
      {example('Führerschein seit', '2008-05-14', { valueType: 'D' })}
    </FormView>
  ),
} satisfies Examples
