import { defineModel } from '../../core/database/model'
import { categoryFields } from '../../core/reference/category'

/** A part of the catalogue. */
export class RewardCategory extends defineModel('VyrRewardCategoryDatabaseModel', categoryFields, {
  id: 'code',
  boundTo: 'programme',
}) {}
