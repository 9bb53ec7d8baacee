import { bool, list, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { listResource, type Source } from '../network/resource'

const definition = {
  code: text({ required: true }),
  name: optional(text()),
  domain: optional(text()),
  dictDomain: optional(text()),
  type: optional(text()),
  defaultValue: optional(text()),
  mandatory: optional(bool()),
  valueType: optional(text()),
  valuesList: optional(list(text())),
  blackListValues: optional(text()),
  regex: optional(text()),
  editable: optional(bool()),
  visible: optional(bool()),
  description: optional(text()),
}

class VyrSubAttributeDatabaseModel extends defineModel('VyrSubAttributeDatabaseModel', () => definition) {}

/** A field that the programme has added to a kind of record: to members, stations, rewards. */
export class VyrAttributeDatabaseModel extends defineModel(
  'VyrAttributeDatabaseModel',
  () => ({ ...definition, subAttributes: optional(list(VyrSubAttributeDatabaseModel)) }),
  // Two domains may define the same code.
  { id: ['domain', 'code'], boundTo: 'programme' },
) {}

/** The kinds of records with a list of their own; "C" is the member. */
const paths: Readonly<Record<string, string>> = {
  R: '/reward-attributes',
  P: '/partner-attributes',
  L: '/location-attributes',
  T: '/transaction-attributes',
}

export class AttributesRepository {
  /** By the domain: the kind of record that the attributes belong to. */
  readonly attributes = listResource(
    VyrAttributeDatabaseModel,
    (domain: string): Source => {
      const path = paths[domain]
      return path ? { client: 'platform', path } : { client: 'platform', path: '/attributes', query: { domain } }
    },
    { key: (domain) => domain, holds: (attribute, domain) => attribute.domain === domain },
  )
}
