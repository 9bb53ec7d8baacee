import { optional, text } from '../database/fields'

/** Categories, of products or of rewards, lie in one another: one without a parent stands at the top. */
export const categoryFields = () => ({
  code: text({ required: true }),
  name: optional(text()),
  parentCategory: optional(text({ json: ['parentCategoryCode', 'parentCategory'] })),
  externalUrl: optional(text()),
  description: optional(text()),
  shortDescription: optional(text()),
  imageId: optional(text()),
})
