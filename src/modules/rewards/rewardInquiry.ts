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

/** Where the member pays. */
export interface InquiryPlace {
  locationCode: string
  terminalCode: string
}

export interface InquiryAnswer {
  rewards?: readonly {
    name?: string | null
    firstSmallImageSflId?: string | null
    pricePlans?: readonly { name?: string | null }[] | null
  }[]
}

/** Each price plan of a reward is a choice of its own. */
export const inquiryOptions = ({ rewards = [] }: InquiryAnswer) =>
  rewards.flatMap(({ name, firstSmallImageSflId: imageId, pricePlans }) =>
    (pricePlans ?? []).map((plan) => ({ ...plan, name: plan.name ?? name, imageId })),
  )
