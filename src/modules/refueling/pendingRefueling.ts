import { date, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** A refuelling that has begun and isn't paid yet. There is one at most. */
export class PendingRefueling extends defineModel(
  'VyrPendingRefuelingDatabaseModel',
  () => ({
    amount: optional(long()),
    currency: optional(text()),
    finalAmount: optional(long()),
    locationCode: optional(text({ json: 'location' })),
    moneyDiscount: optional(long()),
    processDate: optional(date()),
    productCode: optional(text()),
    pumpNumber: optional(long()),
    quantity: optional(long()),
    status: optional(text({ json: 'mobileTransactionStatus' })),
    transactionId: long({ json: 'mobileTransactionId' }),
    type: optional(text()),
  }),
  { id: 0, boundTo: 'member' },
) {}
