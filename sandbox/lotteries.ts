import type { Context } from 'hono'
import { type Feature, invalid, type MemberContext, notFound } from './backEnds.ts'
import { couponsOf } from './coupons.ts'
import { customerOf } from './customer.ts'
import { balanceOf, movePoints } from './points.ts'
import { hasEverything, hasNothing, instant, type Member } from './store.ts'

interface Prize {
  name: string
  description?: string
  quantity: number
  picture?: string
  /** R: a reward, C: a coupon, P: points. */
  type: 'R' | 'C' | 'P'
  /** How many one who wins them gets. */
  points?: number
}

interface Lottery {
  code: string
  name: string
  picture: string
  description: string
  /** Days from now. */
  starts: number
  ends: number
  drawn?: number
  /** C: a scratch card, S: the wheel. */
  game?: 'C' | 'S'
  /** In points. */
  price?: number
  instantWin?: boolean
  joiningMethods?: readonly ('C' | 'R')[]
  prizes: readonly Prize[]
}

const points: Prize = { name: '500 Extra-Punkte', quantity: 200, picture: 'points', type: 'P', points: 500 }
const voucher: Prize = {
  name: 'Tankgutschein 50 €',
  description: 'Kommt per E-Mail und gilt an jeder Station.',
  quantity: 20,
  picture: 'voucher',
  type: 'C',
}

const all: readonly Lottery[] = [
  {
    code: 'RUVO_M_SCRATCH',
    name: 'Rubbellos',
    picture: 'scratch-card',
    description: 'Rubbel die Karte frei und sieh sofort, ob du gewonnen hast.',
    starts: -12,
    ends: 14,
    game: 'C',
    instantWin: true,
    prizes: [points, voucher],
  },
  {
    code: 'RUVO_M_WHEEL',
    name: 'Glücksrad',
    picture: 'wheel',
    description: 'Dreh am Rad: Acht von zehn Feldern gewinnen. Jede Runde kostet <b>100 Punkte</b>.',
    starts: -12,
    ends: 21,
    game: 'S',
    price: 100,
    instantWin: true,
    // The platform's page reads the price of a round from how many there are of the first.
    prizes: [
      { ...points, quantity: 100 },
      { name: 'Heißgetränk', quantity: 400, picture: 'coffee', type: 'R' },
    ],
  },
  {
    code: 'RUVO_M_2027_01',
    name: 'Januar-Los',
    picture: 'january',
    description: 'Jeden Monat neu: Wer den Teilnahmebedingungen zugestimmt hat, ist bei der Ziehung dabei.',
    starts: -1,
    ends: 30,
    drawn: 33,
    prizes: [{ name: 'Wagenwäsche', quantity: 100, picture: 'wash', type: 'R' }],
  },
  {
    code: 'RUVO_Q_2027_1',
    name: 'Das große Winterlos',
    picture: 'winter',
    description:
      '<p>Gewinne ein Wochenende in den Bergen.</p><p>Auf jedem Coupon aus dem Winterheft steht eine Nummer: Jede ist ein weiteres Los.</p>',
    starts: -16,
    ends: 90,
    drawn: 95,
    joiningMethods: ['C', 'R'],
    prizes: [
      {
        name: 'Wochenende in den Bergen',
        description: 'Zwei Nächte für zwei mit Frühstück und Bergbahn',
        quantity: 1,
        picture: 'mountains',
        type: 'R',
      },
      voucher,
      { name: 'Thermobecher', description: 'Hält vier Stunden warm.', quantity: 1500, picture: 'mug', type: 'R' },
    ],
  },
  {
    code: 'RUVO_M_2026_11',
    name: 'November-Los',
    picture: 'ticket',
    description: 'Das Los des Monats November.',
    starts: -60,
    ends: -31,
    drawn: -28,
    prizes: [voucher],
  },
]

const isOver = ({ ends }: Lottery) => ends < 0

const answerOf = ({ code, name, picture, starts, ends, drawn, game, price, instantWin, ...lottery }: Lottery) => ({
  code,
  name,
  status: ends < 0 ? 'F' : 'A',
  statusName: ends < 0 ? 'Beendet' : 'Aktiv',
  startDate: instant(starts, '00:00:00'),
  endDate: instant(ends, '23:59:59'),
  drawingDate: drawn === undefined ? null : instant(drawn, '12:00:00'),
  smallImageId: `lotteries/${picture}.webp`,
  instantWin: instantWin ?? false,
  pointsPaymentLottery: price !== undefined,
  lotteryType: {
    lotteryTypeCode: game ? 'gamification' : 'consent',
    gamificationCode: game ?? null,
    gamificationName: game ? name : null,
  },
  joiningMethods: lottery.joiningMethods ?? [],
})

const prizeOf = ({ name, description, quantity, picture, type }: Prize) => ({
  name,
  description: description ?? null,
  quantity,
  imageId: picture ? `prizes/${picture}.webp` : null,
  type,
  typeName: { R: 'Prämie', C: 'Coupon', P: 'Punkte' }[type],
  rewardName: type === 'P' ? null : name,
})

interface Entry {
  lots: number
  won: Prize[]
  wonDate: string | null
}

/** By lottery. */
function begin(member: Member): Record<string, Entry> {
  if (!hasEverything(member)) return {}
  return {
    RUVO_Q_2027_1: { lots: 3, won: [], wonDate: null },
    RUVO_M_2026_11: { lots: 1, won: [voucher], wonDate: instant(-28, '11:00:00') },
  }
}

export const lotteries: Feature = ({ platform, gateway, store }) => {
  const entriesOf = (member: Member) => store.of(member, 'lotteries', begin)
  /** The brand's members agree once to the terms of all; the platform's join each by itself. */
  const consentBased = () => store.edition !== 'platform'
  /** Where nobody can agree, a lottery with no other way in would only puzzle members. */
  const offered = () =>
    all.filter((lottery) => consentBased() || lottery.game || lottery.joiningMethods || isOver(lottery))
  const listed = (lottery: Lottery) => ({ ...answerOf(lottery), consentBased: consentBased() })
  const find = ({ req }: Pick<Context, 'req'>) => {
    const lottery = all.find(({ code }) => code === req.param('code'))
    if (!lottery) throw notFound()
    return lottery
  }
  const ofMember = (lottery: Lottery, member: Member) => {
    const { lots = 0, won = [], wonDate = null } = entriesOf(member)[lottery.code] ?? {}
    return { ...listed(lottery), participating: lots > 0, boughtLots: lots, won: won.length > 0, wonDate }
  }
  const details = ({ description, picture, prizes }: Lottery) => ({
    description,
    largeImageId: `lotteries/${picture}-large.webp`,
    prizes: prizes.map(prizeOf),
  })

  /** Each second entry wins where the outcome is known at once. */
  const enter = (lottery: Lottery, member: Member) => {
    const entries = entriesOf(member)
    entries[lottery.code] ??= { lots: 0, won: [], wonDate: null }
    const entry = entries[lottery.code]!
    entry.lots++
    if (!lottery.instantWin) return { winner: null, wonPrize: null }
    if (entry.lots % 2 === 0) return { winner: false, wonPrize: null }
    const [first] = lottery.prizes as [Prize]
    const { points } = first
    const prize = { ...first, quantity: 1, ...(points && { name: String(points) }) }
    entry.won.push(prize)
    entry.wonDate = new Date().toISOString()
    if (points) movePoints(store, member, points, { type: 'PI', typeName: 'Gewinn' })
    return { winner: true, wonPrize: prizeOf(prize) }
  }
  const checkOpen = (lottery: Lottery, member: Member) => {
    if (consentBased() && !customerOf(store, member).lotteryConsent)
      throw invalid('Bitte stimme erst den Teilnahmebedingungen zu.')
    if (isOver(lottery)) throw invalid('Dieses Gewinnspiel ist beendet.')
  }

  const join = async (context: MemberContext) => {
    const { member } = context.var
    const lottery = find(context)
    const { couponCode } = await context.req.json()
    checkOpen(lottery, member)
    const coupon = couponsOf(store, member).find(
      ({ couponNumber, status }) => status === 'I' && couponNumber === couponCode,
    )
    if (!coupon || !lottery.joiningMethods?.includes('C'))
      throw invalid('Dieser Coupon ist unbekannt oder schon verbraucht.')
    coupon.status = 'U'
    return context.json(enter(lottery, member))
  }

  const play = (context: MemberContext) => {
    const { member } = context.var
    const lottery = find(context)
    checkOpen(lottery, member)
    const { game, price = 0 } = lottery
    if (!game || balanceOf(store, member).POINTS < price) throw invalid('Dafür hast du nicht genug Punkte.')
    if (price) movePoints(store, member, -price, { type: 'PI', typeName: 'Los' })
    return context.json(enter(lottery, member))
  }

  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me/lotteries', ({ json, var: { member } }) =>
      // Who is new has nothing yet.
      json(hasNothing(member) ? [] : offered().map((lottery) => ofMember(lottery, member))),
    )
    backEnd.get('/me/lotteries/participants', ({ req, json, var: { member } }) =>
      json(
        Object.entries(entriesOf(member))
          .filter(([code]) => code === (req.query('lotteryCode') ?? code))
          .flatMap(([lotteryCode, { lots, won, wonDate }]) =>
            Array.from({ length: lots }, (_, lot) => ({
              lotteryCode,
              boughtLots: 1,
              winner: lot < won.length,
              participateDate: wonDate ?? instant(-11, '10:00:00'),
              ...(lot < won.length && { winnerId: `${lotteryCode}.${lot}` }),
            })),
          ),
      ),
    )
    backEnd.get('/me/won-lotteries/:id', (context) => {
      const [code, lot] = context.req.param('id').split('.') as [string, string]
      const prize = entriesOf(context.var.member)[code]?.won[Number(lot)]
      if (!prize) throw notFound()
      const { quantity: _, ...rest } = prizeOf(prize)
      return context.json({ prize: { ...rest, wonCount: 1 } })
    })
    backEnd.get('/me/lotteries/:code', (context) => {
      const lottery = find(context)
      const won = entriesOf(context.var.member)[lottery.code]?.won ?? []
      const wonPrizes = won.map(prizeOf).map(({ quantity: _, ...prize }) => ({ ...prize, wonCount: 1 }))
      return context.json({ ...ofMember(lottery, context.var.member), ...details(lottery), wonPrizes })
    })
    backEnd.post('/me/lotteries/:code/register', join)
    backEnd.post('/me/lotteries/:code/register-gamification', play)
  }

  platform.get('/lotteries', ({ json }) => json(offered().map(listed)))
  platform.get('/lotteries/:code', (context) => {
    const lottery = find(context)
    return context.json({ ...listed(lottery), ...details(lottery) })
  })
}
