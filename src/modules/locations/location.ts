import { bool, computed, date, double, list, local, long, one, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'
import { addressFields } from '../../core/reference/address'

export class LocationAddress extends defineModel('VyrLocationAddressDatabaseModel', () => addressFields) {}

export class LocationAssignment extends defineModel('ExtLocationAssignmentDatabaseModel', () => ({
  id: optional(long()),
  code: optional(text()),
  name: optional(text({ json: 'attributeName' })),
  value: optional(text()),
  defaultValue: optional(bool()),
  startDate: optional(date()),
  endDate: optional(date()),
})) {}

export class LocationAttribute extends defineModel('VyrLocationAttributeValueDatabaseModel', () => ({
  code: text({ required: true }),
  value: optional(text()),
  imageId: optional(text()),
})) {}

export class LocationOffer extends defineModel('VyrLocationOfferDatabaseModel', () => ({ code: optional(text()) })) {}

export class LocationOpeningHours extends defineModel('VyrLocationOpeningHoursDatabaseModel', () => ({
  dayCode: optional(text()),
  startHour: optional(long()),
  startMinute: optional(long()),
  endHour: optional(long()),
  endMinute: optional(long()),
})) {}

export class LocationTag extends defineModel('VyrLocationTagValueDatabaseModel', () => ({
  code: text({ required: true }),
  name: computed(text(), ({ code }: { code: string }) => code),
})) {}

/** A station. */
export class Location extends defineModel(
  'ExtLocationDatabaseModel',
  () => ({
    locationId: long({ json: 'id' }),
    code: optional(text()),
    name: optional(text()),
    description: optional(text()),
    type: optional(text()),
    typeName: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    partnerCode: optional(text()),
    partnerName: optional(text()),
    address: optional(one(LocationAddress)),
    attributes: optional(list(LocationAttribute)),
    assignments: optional(list(LocationAssignment)),
    openingHours: optional(list(LocationOpeningHours)),
    offers: optional(list(LocationOffer)),
    tags: optional(list(LocationTag, { json: 'assignedTagCodes', wrap: 'code' })),
    favorite: optional(bool()),
    rewardDelivery: optional(bool()),
    automaticRewardSupply: optional(bool()),
    issuancePointsLimit: optional(long()),
    manager: optional(text()),
    lastModify: optional(date()),
    locationImageId: optional(text()),
    navigationImageId: optional(text()),
    mobilePaymentEnabled: optional(bool()),
    /** Under which the pumps take payments. */
    mobileTerminalId: optional(text()),
    providerId: optional(text()),
    workstationId: optional(text()),
    detailsLoaded: local(bool()),
    helperDistance: local(optional(double())),
    helperSearch: searchText(['name', 'address.city', 'address.street', 'address.regionName', 'address.postalCode']),
  }),
  {
    id: 'locationId',
    boundTo: 'programme',
    ofMember: ['favorite'],
    // A list may tell no more than where it is.
    keepWithin: ['address'],
    keep: [
      'attributes',
      'favorite',
      'rewardDelivery',
      'mobilePaymentEnabled',
      'mobileTerminalId',
      'workstationId',
      'description',
      'statusName',
      'lastModify',
      'manager',
      'automaticRewardSupply',
      'issuancePointsLimit',
      'locationImageId',
      'navigationImageId',
      'openingHours',
      'offers',
      'tags',
      'assignments',
      'providerId',
    ],
  },
) {}
