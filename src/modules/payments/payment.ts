import { date, encrypted, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** What is paid, or to be paid, for one purchase. Amounts are in the currency's smallest unit. */
export class Payment extends defineModel(
  'VyrPaymentDatabaseModel',
  () => ({
    paymentId: text({ json: 'id' }),
    createDate: optional(date()),
    updateDate: optional(date()),
    confirmationDate: optional(date()),
    cancelDate: optional(date()),
    declineDate: optional(date()),
    customerId: optional(long()),
    accountId: optional(long()),
    merchantId: optional(text()),
    transactionId: optional(text()),
    transactionName: optional(text()),
    paymentMethodId: optional(text()),
    type: optional(text()),
    status: optional(text()),
    ...encrypted({
      currency: optional(text()),
      location: optional(text()),
      amount: optional(long()),
      amountToCapture: optional(long()),
      refundedAmount: optional(long()),
      declineReason: optional(text()),
      /** What the member has to do first, such as answer a question of his bank at the address. */
      nextActionType: optional(text({ json: 'nextAction.type' })),
      nextActionClientSecret: optional(text({ json: 'nextAction.clientSecret' })),
      nextActionUrl: optional(text({ json: 'nextAction.url' })),
    }),
  }),
  { id: 'paymentId', boundTo: ['member', 'project', 'language'] },
) {}

/** The bank asks the member whether it is he who pays. */
export const awaitsBank = ({ status, declineReason }: Payment) =>
  status === 'DECLINED' && declineReason === 'THREE_D_SECURE'

export const isDeclined = (payment: Payment) => payment.status === 'DECLINED' && !awaitsBank(payment)
