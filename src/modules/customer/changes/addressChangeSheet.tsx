import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { t } from '../../../core/translations/texts'
import { type AddressPart, mandatoryParts } from '../profileCompletion'
import { AddressForm, addressOf, makeAddressFields, type PartRule, type PartRules } from './addressForm'
import { changeSheet, type Source } from './changeSheet'

const parts = Object.keys(mandatoryParts) as AddressPart[]

async function askOfAddress({ rule }: Source) {
  const rules = await Promise.all(parts.map((part) => rule(`address.${part}`, mandatoryParts[part])))
  return Object.fromEntries(parts.map((part, at): [string, PartRule] => [part, rules[at]!])) as unknown as PartRules
}

export const customerAddressChangeSheet = changeSheet({
  about: askOfAddress,
  texts: 'customer.address_change',
  doneName: 'change_button',
  doneView: 'done_button',
  fields: async ({ customer }, rules) => makeAddressFields((await customer()).address, rules),
  body: ({ fields, about }) => <AddressForm isOwn fields={fields} rules={about} texts="customer.address_change" />,
  send: (fields, customers) => customers.change((backend) => backend.changeAddress(addressOf(fields))),
  done: () => showSuccessSheet(t('customer.address_change.success')),
})
