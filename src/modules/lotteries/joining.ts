import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import type { Lottery } from './lottery'
import { lotteryGamificationScratch, lotteryGamificationSpinningWheel } from './routes'

const games = new Map([
  ['C', lotteryGamificationScratch],
  ['S', lotteryGamificationSpinningWheel],
])

export const isGame = ({ lotteryTypeCode }: Lottery) => lotteryTypeCode === 'gamification'
export const gameOf = ({ gamificationCode }: Lottery) => games.get(gamificationCode ?? '')

/** Whether the lottery is open, and has a game or takes coupons. */
export function canJoin(lottery: Lottery) {
  const { status, startDate, endDate, joiningMethods } = lottery
  const now = new Date()
  if (status !== 'A' || (endDate && endDate <= now)) return false
  if (startDate && (startDate >= now || !services.get(VyrAuthorizationService).isAuthorized)) return false
  return isGame(lottery) ? !!gameOf(lottery) : !!joiningMethods?.includes('C')
}

/** Whether whoever gets a certain reward takes part. A game knows no such way, and who has won needs none. */
export const takesRewards = (lottery: Lottery) =>
  !isGame(lottery) && !lottery.won && !!lottery.joiningMethods?.includes('R')
