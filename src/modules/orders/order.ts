import { bool, date, double, encrypted, list, local, long, one, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'
import { Address } from '../customer/customer'

/** One of the rewards that were ordered. */
export class OrderItem extends defineModel('OrderItemModel', () => ({
  id: optional(long()),
  code: optional(text()),
  name: optional(text()),
  pricePlanCode: optional(text()),
  quantity: optional(double()),
  totalPoints: optional(long()),
  status: optional(text()),
  statusName: optional(text()),
  points: optional(long()),
  money: optional(double()),
  totalMoney: optional(double()),
  pointType: optional(text()),
  pointTypeName: optional(text()),
  supplier: optional(text()),
  supplierName: optional(text()),
  imageId: optional(text()),
})) {}

export class OrderPointTypeTotal extends defineModel('OrderPointTypeTotalModel', () => ({
  pointTypeCode: optional(text()),
  pointTypeName: optional(text()),
  points: optional(long()),
  mainBalance: optional(bool()),
})) {}

/** Rewards that the member has ordered. The list knows when and how it stands; the details, all the rest. */
export class Order extends defineModel(
  'VyrOrderDatabaseModel',
  () => ({
    orderId: long(),
    date: optional(date()),
    deliveryMethod: optional(text()),
    status: optional(text()),
    partnerCode: optional(text()),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['orderId', 'externalId']),
    ...encrypted({
      deliveryMethodName: optional(text()),
      statusName: optional(text()),
      deliveryLocation: optional(text()),
      totalPoints: optional(long()),
      totalMoney: optional(double()),
      customerId: optional(long()),
      identifierNo: optional(text()),
      partnerName: optional(text()),
      firstName: optional(text()),
      middleName: optional(text()),
      lastName: optional(text()),
      paymentMethod: optional(text()),
      paymentMethodName: optional(text()),
      transactionId: optional(long()),
      comment: optional(text()),
      totalQuantity: optional(long()),
      channel: optional(text()),
      channelName: optional(text()),
      realizeDate: optional(date()),
      finishDate: optional(date()),
      externalId: optional(text()),
      cancellable: optional(bool()),
      lastModify: optional(date()),
      currencyCode: optional(text()),
      deliveryAddress: optional(one(Address)),
      invoiceAddress: optional(one(Address)),
      rewards: optional(list(OrderItem)),
      totalPointTypes: optional(list(OrderPointTypeTotal)),
    }),
  }),
  {
    id: 'orderId',
    boundTo: 'member',
    keep: [
      'deliveryMethodName',
      'deliveryLocation',
      'totalPoints',
      'totalMoney',
      'customerId',
      'identifierNo',
      'partnerCode',
      'partnerName',
      'firstName',
      'lastName',
      'paymentMethod',
      'paymentMethodName',
      'transactionId',
      'deliveryAddress',
      'invoiceAddress',
      'comment',
      'rewards',
      'totalQuantity',
      'totalPointTypes',
      'channel',
      'channelName',
      'realizeDate',
      'finishDate',
      'externalId',
      'cancellable',
      'lastModify',
      'currencyCode',
    ],
  },
) {
  get isUnpaid() {
    return this.status === 'WP'
  }

  /** The member can take it back himself. */
  get canCancel() {
    return !this.isUnpaid && this.cancellable === true && ['EX', 'WA', 'DC', 'PG'].includes(this.status ?? '')
  }
}
