import { bool, date, local, optional, text } from './fields'
import { defineModel, type ModelClass } from './model'

/** When a cached resource was last saved. */
export class DatabaseUpdateDatabaseModel extends defineModel(
  'DatabaseUpdateDatabaseModel',
  () => ({ modelMark: local(text()), date: local(optional(date())), forced: local(bool()) }),
  { id: 'modelMark', boundTo: 'language' },
) {}

/** The key tells apart what is fetched one by one: a record's own id or code. */
export const modelMark = (model: ModelClass, key = '') => `${model.modelName}-${key}`
