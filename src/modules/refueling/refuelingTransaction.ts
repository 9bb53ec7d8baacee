import { bool, date, encrypted, list, local, long, made, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { t } from '../../core/translations/texts'

export class RefuelingProduct extends defineModel('RefuelingProductModel', () => ({
  code: optional(text()),
  plu: optional(text()),
  description: optional(text()),
  unitPrice: optional(long()),
  quantity: optional(long()),
  unitOfMeasure: optional(text()),
  discountAllowed: optional(bool()),
  totalAmount: optional(long()),
  vatPercentage: optional(long()),
  vatAmount: optional(long()),
})) {}

/** What both the one that runs and the one that has ended tell; amounts in cents. */
export const refuelingFacts = () => ({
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
})

/** What the member has paid with the app, at the pump or at the till; amounts in cents. */
export class RefuelingTransaction extends defineModel(
  'ExtRefuelingTransactionDatabaseModel',
  () => ({
    transactionId: long({ json: 'mobileTransactionId' }),
    date: optional(date({ json: ['localDate', 'processDate'] })),
    status: optional(text({ json: 'mobileTransactionStatus' })),
    typeName: made(optional(text()), () => t('ext.transactions.general.fueling')),
    detailsLoaded: local(bool()),
    helperSearch: local(optional(text())),
    ...encrypted({
      ...refuelingFacts(),
      productName: optional(text()),
      locationName: optional(text()),
      pumpErrorCode: optional(text()),
    }),
  }),
  {
    id: 'transactionId',
    boundTo: 'member',
    keep: ['paymentId', 'paymentMethodId', 'pumpNumber', 'productCode', 'productName', 'products'],
  },
) {}
