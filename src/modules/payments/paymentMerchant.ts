import { anyText, bool, encrypted, list, local, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** An account of a payment provider, through which members add cards and wallets. */
export class PaymentMerchant extends defineModel(
  'VyrPaymentMerchantDatabaseModel',
  () => ({
    merchantId: text({ json: 'id' }),
    name: optional(text()),
    type: optional(text({ json: 'merchantType' })),
    /** Such as CARD, APPLE_PAY and GOOGLE_PAY. */
    supportedTypes: optional(list(anyText())),
    supportedNetwork: optional(list(anyText())),
    oneTimeUse: optional(bool()),
    isSubmerchant: optional(bool()),
    masterMerchantId: optional(text()),
    detailsLoaded: local(bool()),
    ...encrypted({
      publicKey: optional(text()),
      tokenProviderUrl: optional(text()),
      environment: optional(text()),
    }),
  }),
  { id: 'merchantId', boundTo: ['member', 'project', 'language'], keepAlways: ['supportedNetwork'] },
) {}
