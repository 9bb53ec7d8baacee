import { anyText, bool, date, list, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

const prize = {
  name: optional(text()),
  description: optional(text()),
  rewardName: optional(text()),
  type: optional(text()),
  typeName: optional(text()),
  imageId: optional(text()),
}

export class LotteryPrize extends defineModel('VyrLotteryPrizeDatabaseModel', () => ({
  ...prize,
  quantity: optional(long()),
})) {}

export class LotteryWonPrize extends defineModel('VyrLotteryWonPrizeDatabaseModel', () => ({
  ...prize,
  wonCount: optional(long()),
})) {}

export class Lottery extends defineModel(
  'ExtLotteryDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    typeName: optional(text()),
    lotteryTypeCode: optional(text({ json: 'lotteryType.lotteryTypeCode' })),
    gamificationCode: optional(text({ json: 'lotteryType.gamificationCode' })),
    gamificationName: optional(text({ json: 'lotteryType.gamificationName' })),
    status: optional(text()),
    statusName: optional(text()),
    startDate: optional(date()),
    endDate: optional(date()),
    drawingDate: optional(date()),
    smallImageId: optional(text()),
    largeImageId: optional(text()),
    /** Whoever has agreed to the terms takes part in it. */
    consentBased: bool(),
    instantWin: optional(bool()),
    joiningMethods: optional(list(anyText())),
    participating: optional(bool()),
    boughtLots: optional(long()),
    pointsPaymentLottery: optional(bool()),
    prizes: optional(list(LotteryPrize)),
    won: optional(bool()),
    wonDate: optional(date()),
    wonPrizes: optional(list(LotteryWonPrize)),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['name']),
  }),
  {
    id: 'code',
    boundTo: 'member',
    keep: ['description', 'largeImageId', 'instantWin', 'prizes', 'wonPrizes'],
  },
) {}
