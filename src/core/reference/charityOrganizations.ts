import { date, long, one, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { listResource } from '../network/resource'
import { addressFields } from './address'

class VyrCharityOrganizationAddressDatabaseModel extends defineModel(
  'VyrCharityOrganizationAddressDatabaseModel',
  () => addressFields,
) {}

/** An organisation to which members can give points. */
export class VyrCharityOrganizationDatabaseModel extends defineModel(
  'VyrCharityOrganizationDatabaseModel',
  () => ({
    accountId: long({ json: 'id' }),
    status: optional(text()),
    statusName: optional(text()),
    /** Whose account the points go to. */
    ownerCustomerId: optional(long()),
    charityName: optional(text({ json: 'companyData.charityName' })),
    organizationId: optional(text({ json: 'companyData.organizationId' })),
    foundingDate: optional(date({ json: 'companyData.foundingDate' })),
    organizationAddressData: optional(
      one(VyrCharityOrganizationAddressDatabaseModel, { json: 'companyData.organizationAddressData' }),
    ),
  }),
  { id: 'accountId', boundTo: 'programme' },
) {}

export class CharityOrganizationsRepository {
  readonly organizations = listResource(VyrCharityOrganizationDatabaseModel, () => ({
    client: 'platform',
    path: '/charity-organizations',
    member: true,
  }))
}
