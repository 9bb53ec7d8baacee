import { bool, double, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { itemResource, listResource } from '../network/resource'
import { categoryFields } from './category'

export class VyrProductDatabaseModel extends defineModel(
  'VyrProductDatabaseModel',
  () => ({
    code: text(),
    name: optional(text()),
    groupCode: optional(text()),
    partnerCode: optional(text()),
    partnerName: optional(text()),
    unitPrice: optional(double()),
    currencyCode: optional(text()),
    eCommerce: optional(bool()),
    imageId: optional(text({ json: 'firstSmallImageSflId' })),
  }),
  { id: 'code', boundTo: 'programme' },
) {}

export class VyrProductCategoryDatabaseModel extends defineModel('VyrProductCategoryDatabaseModel', categoryFields, {
  id: 'code',
  boundTo: 'programme',
}) {}

export class ProductsRepository {
  readonly products = listResource(VyrProductDatabaseModel, () => ({ client: 'platform', path: '/products' }))
  readonly product = itemResource(VyrProductDatabaseModel, (code: string) => ({
    client: 'platform',
    path: '/products',
    query: { code },
    complete: (found: readonly { code: string }[]) => found.find((one) => one.code === code) ?? null,
  }))
  readonly categories = listResource(VyrProductCategoryDatabaseModel, () => ({
    client: 'platform',
    path: '/dictionary/P/categories',
    since: '5.12.0',
  }))
}
