import { encrypted, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { refuelingFacts } from './refuelingTransaction'

const unpaid = new Set<string | null>(['INITIAL', 'FAILED', 'ABORTED', 'UNCOMPLETED'])
const taken = new Set<string | null>(['CAPTURING', 'SUCCESS'])

/** One that is being followed, at the pump or at the till; amounts in cents. */
export class Refueling extends defineModel(
  'VyrRefuelingDatabaseModel',
  () => ({
    transactionId: long({ json: 'mobileTransactionId' }),
    status: optional(text({ json: 'mobileTransactionStatus' })),
    pumpErrorCode: optional(text()),
    ...encrypted(refuelingFacts()),
  }),
  { id: 'transactionId', boundTo: 'member' },
) {
  /** At the till, also once a payment has failed; not what the cashier has cancelled. */
  get isToPay() {
    return unpaid.has(this.status) && !taken.has(this.paymentStatus)
  }

  /** Changes with each payment that is tried. */
  get standing() {
    return `${this.status} ${this.paymentId}`
  }
}
