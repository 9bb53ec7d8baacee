import { date, encrypted, list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { RefuelingProduct } from './refuelingTransaction'

/** One that is being followed, at the pump or at the till; amounts in cents. */
export class Refueling extends defineModel(
  'VyrRefuelingDatabaseModel',
  () => ({
    transactionId: long({ json: 'mobileTransactionId' }),
    status: optional(text({ json: 'mobileTransactionStatus' })),
    pumpErrorCode: optional(text()),
    ...encrypted({
      processDate: optional(date()),
      type: optional(text()),
      quantity: optional(long()),
      /** What is set aside at most. */
      amount: optional(long()),
      finalAmount: optional(long()),
      moneyDiscount: optional(long()),
      pumpNumber: optional(long()),
      currency: optional(text()),
      productCode: optional(text()),
      location: optional(text()),
      /** What the programme has booked for it. */
      loyaltyTransactionId: optional(long()),
      loyaltyRejectReason: optional(text()),
      paymentId: optional(text()),
      paymentStatus: optional(text()),
      paymentRejectReason: optional(text()),
      pumpStatus: optional(text()),
      pumpRejectReason: optional(text()),
      paymentMethodId: optional(text()),
      products: optional(list(RefuelingProduct)),
    }),
  }),
  { id: 'transactionId', boundTo: 'member' },
) {}
