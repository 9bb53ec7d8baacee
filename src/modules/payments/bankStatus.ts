import type { Status } from '../../core/ui/screens/statusScreen'

interface AtBank {
  awaitsBank: boolean
  openBank: () => unknown
}

/** While the bank asks the member, whatever he pays for. */
export const bankStatus: Status<AtBank> = {
  test: (model) => model.awaitsBank,
  picture: 'payments/payment',
  title: 'payments.bank.title',
  message: 'payments.bank.message',
  buttons: [{ name: 'bank_button', label: 'payments.bank.open', onClick: (model) => model.openBank() }],
}
