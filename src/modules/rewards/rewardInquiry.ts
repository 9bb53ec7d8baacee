import { long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** What a member can get for his points at the pump. */
export class RewardInquiryOption extends defineModel('RewardInquiryOption', () => ({
  code: text({ required: true }),
  name: optional(text()),
  points: optional(long()),
  /** Once it is reserved for a refuelling. */
  inquiryId: optional(long()),
  imageId: optional(text()),
})) {}
