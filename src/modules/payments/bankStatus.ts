import type { Status } from '../../core/ui/screens/statusScreen'
import type { PaymentStatusModel } from './paymentStatusModel'

/** While the bank asks the member, whatever he pays for. */
export const bankStatus: Status<PaymentStatusModel> = {
  test: (model) => model.awaitsBank,
  picture: 'payments/payment',
  title: 'payments.bank.title',
  message: 'payments.bank.message',
  buttons: [{ name: 'bank_button', label: 'payments.bank.open', onClick: (model) => model.openBank() }],
}
