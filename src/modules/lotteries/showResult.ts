import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import type { LotteryRegistrationResult } from './registrationResult'
import { lotteryRegisterLost, lotteryRegisterWon } from './routes'

/** Tells the member whether he has won. */
export function showResult(result: LotteryRegistrationResult) {
  const { lotteryCode: code, winner } = result
  const navigation = services.get(NavigationService)
  return winner
    ? navigation.showSheet(lotteryRegisterWon, { code, result })
    : navigation.showSheet(lotteryRegisterLost, { code })
}
