import { map } from 'rxjs'
import { bool, computed, list, local, one, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { activeStatusQuery, evaluate } from '../database/query'
import { path } from '../network/path'
import { itemResource, listResource } from '../network/resource'
import { addressFields } from './address'

class VyrPartnerAddressDatabaseModel extends defineModel('VyrPartnerAddressDatabaseModel', () => addressFields) {}

class VyrPartnerAttributeValueDatabaseModel extends defineModel('VyrPartnerAttributeValueDatabaseModel', () => ({
  code: text({ required: true }),
  value: optional(text()),
})) {}

class VyrPartnerTagValueDatabaseModel extends defineModel('VyrPartnerTagValueDatabaseModel', () => ({
  code: text({ required: true }),
  name: computed(text(), ({ code }: { code: string }) => code),
})) {}

/** A merchant of the programme, such as a network of stations. */
export class VyrPartnerDatabaseModel extends defineModel(
  'VyrPartnerDatabaseModel',
  () => ({
    code: text(),
    name: optional(text()),
    description: optional(text()),
    type: optional(text()),
    typeName: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    logoSflId: optional(text()),
    category: optional(text()),
    categoryName: optional(text()),
    address: optional(one(VyrPartnerAddressDatabaseModel)),
    attributes: optional(list(VyrPartnerAttributeValueDatabaseModel)),
    tags: optional(list(VyrPartnerTagValueDatabaseModel, { json: 'assignedTagCodes', wrap: 'code' })),
    detailsLoaded: local(bool()),
  }),
  { id: 'code', boundTo: 'programme', keep: ['address', 'description', 'tags'] },
) {}

export class PartnersRepository {
  readonly partners = listResource(VyrPartnerDatabaseModel, () => ({ client: 'platform', path: '/partners' }))
  readonly partner = itemResource(VyrPartnerDatabaseModel, (code: string) => ({
    client: 'platform',
    path: path`/partners/${code}`,
  }))

  watchActive() {
    return this.partners.watch().pipe(map((all) => evaluate(VyrPartnerDatabaseModel, all, activeStatusQuery)))
  }
}
