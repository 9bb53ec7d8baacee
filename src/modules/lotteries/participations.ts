import type { Call } from '../../core/network/apiClient'
import { path } from '../../core/network/path'

type Ask = (call: Call) => Promise<unknown>
type Answer = Readonly<Record<string, unknown>>

interface Participation {
  lotteryCode: string
  boughtLots?: number
  winner?: boolean
  participateDate?: string
  winnerId?: string | number
}

const participationsIn = (ask: Ask, lotteryCode?: string) =>
  ask({
    client: 'platform',
    path: '/me/lotteries/participants',
    query: lotteryCode === undefined ? undefined : { lotteryCode },
    member: true,
  }) as Promise<readonly Participation[]>

/** What the member's entries say of a lottery. */
function summaryOf({ drawingDate }: Answer, entries: readonly Participation[]) {
  const won = entries.filter(({ winner }) => winner === true)
  return {
    drawingDate: drawingDate ?? entries.at(-1)?.participateDate,
    participating: entries.length > 0,
    won: won.length > 0,
    wonDate: won.at(-1)?.participateDate,
    boughtLots: entries.reduce((sum, { boughtLots = 0 }) => sum + boughtLots, 0),
  }
}

/** The platform tells the member's entries apart from the lotteries. */
export async function withParticipations(lotteries: unknown, ask: Ask) {
  const all = await participationsIn(ask)
  return (lotteries as readonly Answer[]).map((lottery) => {
    const entries = all.filter(({ lotteryCode }) => lotteryCode === lottery.code)
    return { ...lottery, ...summaryOf(lottery, entries) }
  })
}

/** One lottery, with what the member has won in it: the same prize twice is one with a higher count. */
export async function withWonPrizes(lottery: unknown, ask: Ask) {
  const known = lottery as Answer
  const entries = await participationsIn(ask, String(known.code))
  const wonPrizes: Answer[] = []
  for (const { winner, winnerId } of entries) {
    if (winner !== true || winnerId == null) continue
    const { prize } = (await ask({
      client: 'platform',
      path: path`/me/won-lotteries/${winnerId}`,
      member: true,
    })) as { prize?: Answer }
    if (!prize) continue
    const same = prize.id == null ? -1 : wonPrizes.findIndex(({ id }) => Number(id) === Number(prize.id))
    if (same < 0) wonPrizes.push({ ...prize, wonCount: prize.wonCount ?? 1 })
    else wonPrizes[same] = { ...wonPrizes[same], wonCount: Number(wonPrizes[same]!.wonCount) + 1 }
  }
  return { ...known, ...summaryOf(known, entries), wonPrizes }
}
