import { bool, date, double, encrypted, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

export class ExtCouponDatabaseModel extends defineModel(
  'ExtCouponDatabaseModel',
  () => ({
    couponId: long({ json: 'id' }),
    type: optional(text()),
    status: optional(text()),
    expiryDate: optional(date({ endOfDay: true })),
    valueType: optional(text()),
    active: optional(bool()),
    requiresActivation: optional(bool()),
    smallImageId: optional(text()),
    largeImageId: optional(text()),
    partnerCode: optional(text()),
    locationId: optional(long()),
    locationCode: optional(text()),
    accountId: optional(long()),
    customerId: optional(long()),
    srcTrlCode: optional(text()),
    srcTrnId: optional(long()),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['typeName', 'couponNumber']),
    ...encrypted({
      couponNumber: text(),
      identifierNo: optional(text()),
      typeName: optional(text()),
      statusName: optional(text()),
      visualUrl: optional(text()),
      valueTypeName: optional(text()),
      value: optional(double()),
      usageScope: optional(text()),
      usageStartDate: optional(date({ endOfDay: true })),
      useQuantity: optional(long()),
      usedQuantity: optional(long()),
      useLimit: optional(long()),
      reversalCount: optional(long()),
      description: optional(text()),
      partnerName: optional(text()),
      locationName: optional(text()),
      unlimitedUse: optional(bool()),
    }),
  }),
  {
    id: 'couponId',
    boundTo: 'member',
    keep: [
      'accountId',
      'customerId',
      'locationId',
      'usageStartDate',
      'statusName',
      'useQuantity',
      'usedQuantity',
      'useLimit',
      'reversalCount',
      'srcTrlCode',
      'srcTrnId',
      'unlimitedUse',
      'largeImageId',
      'description',
    ],
  },
) {
  get isActive() {
    return this.active === true || this.requiresActivation !== true
  }
}
