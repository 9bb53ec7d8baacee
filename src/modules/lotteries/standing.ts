import { t } from '../../core/translations/texts'
import type { Lottery, LotteryWonPrize } from './lottery'
import { LotteryRegistrationPrize } from './registrationResult'
import { wonMessage } from './wonMessage'

type WonPrize = Pick<LotteryWonPrize, 'name' | 'type' | 'imageId' | 'wonCount'>

/** How a member stands in a lottery: by it shows what has become of a game or a coupon whose answer he never got. */
export interface Standing {
  lots: number
  won: readonly WonPrize[]
  costsPoints: boolean
}

/** undefined: the back end doesn't say. */
export const standingIn = ({ boughtLots, wonPrizes, pointsPaymentLottery }: Lottery): Standing | undefined =>
  boughtLots === null ? undefined : { lots: boughtLots, won: wonPrizes ?? [], costsPoints: !!pointsPaymentLottery }

const isSame = (one: WonPrize) => (other: WonPrize) => one.name === other.name && one.type === other.type

/** What he has won since, each prize once. */
export function wonSince(before: Standing, now: Standing) {
  const countIn = ({ won }: Standing, prize: WonPrize) =>
    won.filter(isSame(prize)).reduce((sum, { wonCount }) => sum + (wonCount ?? 1), 0)
  return now.won
    .filter((prize, at) => now.won.findIndex(isSame(prize)) === at)
    .map((prize) => {
      const { name, type, imageId } = prize
      const quantity = countIn(now, prize) - countIn(before, prize)
      return new LotteryRegistrationPrize({ name, type, imageId, quantity })
    })
    .filter(({ quantity }) => quantity! > 0)
}

/** What the member reads who has played once, if more than one game counts. */
export function repeatedGames(before: Standing, now: Standing) {
  const games = now.lots - before.lots
  if (games < 2) return null
  const key = now.costsPoints ? 'repeated_paid' : 'repeated'
  return [t(`lotteries.join.gamification.${key}`, { games }), ...wonSince(before, now).map(wonMessage)].join(' ')
}
