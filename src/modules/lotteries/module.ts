import { type Module, page, sheetPage } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { Lottery } from './lottery'
import { LotteryRegistrationResult } from './registrationResult'
import {
  lotteriesList,
  lotteryCoupon,
  lotteryDetails,
  lotteryGamificationScratch,
  lotteryGamificationSpinningWheel,
  lotteryPrizes,
  lotteryRegisterJoined,
  lotteryRegisterLost,
  lotteryRegisterWon,
} from './routes'

const results = () => import('./resultSheets')

const screens = () => import('./screens')

export const lotteriesModule: Module = {
  name: 'lotteries',
  models: [Lottery, LotteryRegistrationResult],
  pages: [
    page(lotteriesList, async () => (await import('./LotteriesScreen')).LotteriesScreen),
    page(lotteryDetails, async () => (await import('./LotteryDetailsScreen')).LotteryDetailsScreen),
    page(lotteryPrizes, async () => (await screens()).LotteryPrizesScreen),
    page(lotteryCoupon, async () => (await screens()).LotteryCouponScreen),
  ],
  sheets: [
    sheetPage(lotteryGamificationScratch, async () => (await screens()).ScratchCardSheet),
    sheetPage(lotteryGamificationSpinningWheel, async () => (await screens()).SpinningWheelSheet),
    sheetPage(lotteryRegisterJoined, async () => (await results()).lotteryRegisterJoinedSheet),
    sheetPage(lotteryRegisterWon, async () => (await results()).lotteryRegisterWonSheet),
    sheetPage(lotteryRegisterLost, async () => (await results()).lotteryRegisterLostSheet),
  ],
  links: [
    link({ path: '/lotteries', opens: lotteriesList }),
    link({ path: '/lotteries/*', opens: lotteryDetails, args: text('code') }),
  ],
}
