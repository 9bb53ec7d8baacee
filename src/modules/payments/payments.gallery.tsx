import { of } from 'rxjs'
import { services } from '../../core/services'
import { Field } from '../../core/ui/fields/field'
import { pickerSheet } from '../../core/ui/pickers/pickerSheet'
import type { Examples } from '../../gallery/examples'
import { ShownSheet } from '../../gallery/ShownSheet'
import { PaymentMethodButton } from './PaymentMethodButton'
import { PaymentMethodSelectorCard } from './PaymentMethodSelectorCard'
import { PaymentMethod } from './paymentMethod'
import { paymentMethodPicker } from './paymentMethodChooseSheet'
import { PaymentsRepository } from './paymentsRepository'

const merchants = { watch: () => of([{}]) }
services.lazy(PaymentsRepository, () => ({ merchants }) as unknown as PaymentsRepository)

const visa = { methodId: 'visa', type: 'CARD', identifier: 'VISA', last4: '4242', expiresYear: 2099, expiresMonth: 9 }
const methods = [
  visa,
  { methodId: 'wallet', type: 'GOOGLE_PAY' },
  { methodId: 'old', type: 'CARD', identifier: 'OTHER', last4: '0005', expiresYear: 2020, expiresMonth: 2 },
].map((values) => new PaymentMethod(values))
const sheetOf = (all: readonly PaymentMethod[]) => pickerSheet({ ...paymentMethodPicker, items: () => of(all) })

const chosen = (method: PaymentMethod | null, message: string | null = null) => ({
  field: new Field(method),
  state: { ready: !message, message },
  choose: async () => {},
})

export default {
  'Way to pay, none chosen': <PaymentMethodSelectorCard choice={chosen(null)} />,
  'Way to pay': <PaymentMethodSelectorCard choice={chosen(methods[0]!)} />,
  'Way to pay, expired': <PaymentMethodSelectorCard choice={chosen(methods[2]!)} />,
  'Way to pay, not ready': (
    <PaymentMethodSelectorCard choice={chosen(methods[1]!, 'Google Pay ist auf diesem Gerät nicht eingerichtet.')} />
  ),
  'Pay with a card': <PaymentMethodButton method={methods[0]!}>Jetzt bezahlen</PaymentMethodButton>,
  'Pay with a wallet': <PaymentMethodButton method={methods[1]!}>Jetzt bezahlen</PaymentMethodButton>,
  'Choice of a way to pay': <ShownSheet of={sheetOf(methods)} args={{ selected: 'visa' }} />,
  'Choice of a way to pay, without any': <ShownSheet of={sheetOf([])} args={{}} />,
} satisfies Examples
