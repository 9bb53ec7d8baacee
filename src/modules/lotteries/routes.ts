import { route, sheet } from '../../core/navigation/route'
import type { LotteryRegistrationResult } from './registrationResult'

export const lotteriesList = route('lotteriesList')
export const lotteryDetails = route<{ code: string }>('lotteryDetails')
export const lotteryPrizes = route<{ code: string }>('lotteryPrizes')
export const lotteryCoupon = route<{ code: string }>('lotteryCoupon')

export const lotteryGamificationSpinningWheel = sheet<{ code: string }>('lotteryGamificationSpinningWheel')
export const lotteryGamificationScratch = sheet<{ code: string }>('lotteryGamificationScratch', {
  // The finger scratches.
  draggable: false,
})
export const lotteryRegisterWon = sheet<{ code: string; result: LotteryRegistrationResult }>('lotteryRegisterWon', {
  draggable: false,
})
export const lotteryRegisterLost = sheet<{ code: string }>('lotteryRegisterLost', { draggable: false })
export const lotteryRegisterJoined = sheet<{ code: string }>('lotteryRegisterJoined', { draggable: false })
