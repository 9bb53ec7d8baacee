import { bool, local, long, one, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** What a member has won at once. */
export class LotteryRegistrationPrize extends defineModel('LotteryRegistrationPrize', () => ({
  name: optional(text()),
  imageId: optional(text()),
  /** R: a reward, C: a coupon, P: points. */
  type: optional(text()),
  quantity: optional(long()),
})) {}

/** The answer to a member who joins a lottery. That of a game is kept until he has seen it. */
export class LotteryRegistrationResult extends defineModel(
  'LotteryRegistrationResult',
  () => ({
    lotteryCode: local(text()),
    winner: optional(bool()),
    wonPrize: optional(one(LotteryRegistrationPrize)),
  }),
  { id: 'lotteryCode', boundTo: 'member' },
) {}
