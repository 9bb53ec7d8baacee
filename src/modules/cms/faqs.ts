import { map } from 'rxjs'
import { compareNames } from '../../core/database/byName'
import { list, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'
import { path } from '../../core/network/path'
import { listResource } from '../../core/network/resource'
import { published } from './published'

export class CmsFaqItemDatabaseModel extends defineModel('CmsFaqItemDatabaseModel', () => ({
  itemId: text({ json: '_id', required: true }),
  categoryId: optional(text()),
  question: optional(text()),
  /** HTML. */
  answer: optional(text()),
  order: optional(long()),
  helperSearch: searchText(['question', 'answer'], { html: true }),
})) {}

export class CmsFaqCategoryDatabaseModel extends defineModel(
  'CmsFaqCategoryDatabaseModel',
  () => ({
    categoryId: text({ json: '_id', required: true }),
    /** The FAQ that it belongs to; two can share a category. */
    alias: text({ required: true }),
    imageUrl: optional(text()),
    name: optional(text()),
    order: optional(long({ strict: true })),
    description: optional(text()),
    items: optional(list(CmsFaqItemDatabaseModel)),
  }),
  { id: ['alias', 'categoryId'], boundTo: 'project' },
) {}

export class CmsFaqsRepository {
  readonly #categories = listResource(
    CmsFaqCategoryDatabaseModel,
    (alias: string) => ({
      client: 'cms',
      path: path`/faqs/alias/${alias}/categories`,
      none: ['Specified item does not exist!'],
      complete(answer) {
        const { categories } = published({ categories: answer }, 'categories', 'items')
        return (categories as object[]).map((category) => ({ ...category, alias }))
      },
    }),
    { key: (alias) => alias, holds: (category, alias) => category.alias === alias },
  )

  watchCategories(alias: string) {
    return this.#categories.watch(alias).pipe(map((categories) => categories.toSorted(inOrder)))
  }

  refreshCategories(alias: string) {
    return this.#categories.refresh(alias)
  }
}

const inOrder = (a: CmsFaqCategoryDatabaseModel, b: CmsFaqCategoryDatabaseModel) =>
  (a.order ?? 0) - (b.order ?? 0) || compareNames(a.name, b.name)
