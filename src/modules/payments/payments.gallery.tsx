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

export default {
  'Way to pay, none chosen': <PaymentMethodSelectorCard field={new Field<PaymentMethod | null>(null)} />,
  'Way to pay': <PaymentMethodSelectorCard field={new Field<PaymentMethod | null>(methods[0]!)} />,
  'Way to pay, expired': <PaymentMethodSelectorCard field={new Field<PaymentMethod | null>(methods[2]!)} />,
  'Way to pay, not ready': (
    <PaymentMethodSelectorCard
      field={new Field<PaymentMethod | null>(methods[1]!)}
      notice="Google Pay ist auf diesem Gerät nicht eingerichtet."
    />
  ),
  'Pay with a card': <PaymentMethodButton method={methods[0]!}>Jetzt bezahlen</PaymentMethodButton>,
  'Pay with a wallet': <PaymentMethodButton method={methods[1]!}>Jetzt bezahlen</PaymentMethodButton>,
  'Choice of a way to pay': <ShownSheet of={sheetOf(methods)} args={{ selected: 'visa' }} />,
  'Choice of a way to pay, without any': <ShownSheet of={sheetOf([])} args={{}} />,
} satisfies Examples
