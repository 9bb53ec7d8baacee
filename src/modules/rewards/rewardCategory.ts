import { optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** The catalogue's categories lie in one another: one without a parent stands at the top. */
export class RewardCategory extends defineModel(
  'VyrRewardCategoryDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    parentCategory: optional(text({ json: ['parentCategoryCode', 'parentCategory'] })),
    externalUrl: optional(text()),
    description: optional(text()),
    shortDescription: optional(text()),
    imageId: optional(text()),
  }),
  { id: 'code', boundTo: 'programme' },
) {}
