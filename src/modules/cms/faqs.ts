import { getCms } from '../../core/content/cmsResource'
import { DatabaseService } from '../../core/database/database'
import { list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'
import { path } from '../../core/network/path'
import { networkBoundResource } from '../../core/network/resource'
import { services } from '../../core/services'
import { published } from './published'

export class CmsFaqItemDatabaseModel extends defineModel('CmsFaqItemDatabaseModel', {
  itemId: text({ json: '_id', required: true }),
  categoryId: optional(text()),
  question: optional(text()),
  /** HTML. */
  answer: optional(text()),
  order: optional(long()),
  helperSearch: searchText(['question', 'answer'], { html: true }),
}) {}

export class CmsFaqCategoryDatabaseModel extends defineModel(
  'CmsFaqCategoryDatabaseModel',
  {
    categoryId: text({ json: '_id', required: true }),
    /** The FAQ that it belongs to; two can share a category. */
    alias: text({ required: true }),
    imageUrl: optional(text()),
    name: optional(text()),
    order: optional(long({ strict: true })),
    description: optional(text()),
    items: optional(list(CmsFaqItemDatabaseModel)),
  },
  { id: ['alias', 'categoryId'], boundTo: 'project' },
) {}

export class CmsFaqsRepository {
  readonly #categories = networkBoundResource<readonly CmsFaqCategoryDatabaseModel[], string>({
    model: CmsFaqCategoryDatabaseModel,
    source: (alias) => ({ client: 'cms', path: path`/faqs/alias/${alias}/categories` }),
    key: (alias) => alias,
    async fetch(call, alias) {
      const { categories } = published({ categories: await getCms(call) }, 'categories', 'items')
      const items = (categories as object[]).map((one) => CmsFaqCategoryDatabaseModel.fromJson({ ...one, alias }))
      return (tx) => tx.merge(CmsFaqCategoryDatabaseModel, items, (stored) => stored.alias === alias)
    },
    stored: (alias) =>
      services.get(DatabaseService).watchQuery(CmsFaqCategoryDatabaseModel, {
        where: (category) => category.alias === alias,
        sort: [
          ['order', 'asc'],
          ['name', 'asc'],
        ],
      }),
  })

  watchCategories(alias: string) {
    return this.#categories.watch(alias)
  }

  refreshCategories(alias: string) {
    return this.#categories.refresh(alias)
  }
}
