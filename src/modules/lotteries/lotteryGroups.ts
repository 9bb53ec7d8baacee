import { isGame } from './joining'
import type { Lottery } from './lottery'

/** What the list shows in each of its tabs; the last one has two parts. */
export interface LotteryGroups {
  all: readonly Lottery[]
  instantWin: readonly Lottery[]
  won: readonly Lottery[]
  participating: readonly Lottery[]
}

export function groupLotteries(lotteries: readonly Lottery[]): LotteryGroups {
  const now = new Date()
  const open = lotteries.filter(
    ({ status, startDate, endDate }) =>
      status === 'A' && (!startDate || startDate <= now) && (!endDate || endDate >= now),
  )
  return {
    all: open.filter(({ joiningMethods }) => joiningMethods?.some((way) => way === 'C' || way === 'R')),
    instantWin: open.filter((lottery) => lottery.instantWin || isGame(lottery)),
    won: lotteries.filter(({ won }) => won),
    participating: lotteries.filter(({ participating, won }) => participating && won === false),
  }
}
