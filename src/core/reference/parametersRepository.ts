import { list, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { path } from '../network/path'
import { itemResource } from '../network/resource'

class VyrParameterListValueDatabaseModel extends defineModel('VyrParameterListValueDatabaseModel', () => ({
  value: optional(text()),
})) {}

export class VyrParameterDatabaseModel extends defineModel(
  'VyrParameterDatabaseModel',
  () => ({
    code: text(),
    value: optional(text()),
    valueType: optional(text()),
    values: optional(list(VyrParameterListValueDatabaseModel, { wrap: 'value' })),
  }),
  { id: 'code', boundTo: 'programme' },
) {}

/** Settings of the programme. */
export class ParametersRepository {
  readonly parameter = itemResource(VyrParameterDatabaseModel, (code: string) => ({
    client: 'platform',
    path: path`/parameters/${code}`,
  }))
}
