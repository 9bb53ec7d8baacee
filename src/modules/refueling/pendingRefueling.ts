import { date, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

type Facts = Partial<Record<'type' | 'status', string | null>>

/** Nothing runs where nobody has begun to pay what the till has listed, nor where a refuelling was never completed. */
export const isRunning = ({ type, status }: Facts) =>
  status !== 'UNCOMPLETED' && !(type === 'INDOOR' && status === 'INITIAL')

/** The refuelling that runs. Without one, what was scanned at the till and is still to be paid. */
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
) {
  get isRunning() {
    return isRunning(this)
  }
}
