import { bool, date, encrypted, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** A card or a wallet with which the member pays in the app. */
export class PaymentMethod extends defineModel(
  'VyrPaymentMethodDatabaseModel',
  () => ({
    methodId: text({ json: 'id' }),
    type: optional(text()),
    status: optional(text()),
    isDefault: optional(bool()),
    createDate: optional(date()),
    merchantId: optional(text()),
    customerId: optional(long()),
    accountId: optional(long()),
    detailsLoaded: local(bool()),
    ...encrypted({
      identifier: optional(text()),
      last4: optional(text()),
      expiresYear: optional(long()),
      expiresMonth: optional(long()),
    }),
  }),
  { id: 'methodId', boundTo: ['member', 'project', 'language'] },
) {}
