import { encrypted, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { refuelingFacts } from './refuelingTransaction'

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
) {}
