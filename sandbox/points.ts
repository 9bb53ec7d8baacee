import { randomInt } from 'node:crypto'
import { type Feature, invalid, type MemberContext, notFound, Refusal } from './backEnds.ts'
import { customerOf } from './customer.ts'
import { exampleOf } from './examples.ts'
import { partnerPage } from './partnerPage.ts'
import { expectPayment } from './payments.ts'
import { hasEverything, instant, type Member, type Store, sampleOf } from './store.ts'
import { book } from './transactions.ts'

interface Balance {
  POINTS: number
  BONUS: number
  waiting: number
}

const pointTypes = { POINTS: 'Punkte', BONUS: 'Bonuspunkte' }
const endOf = (fromNow: number) => instant(fromNow, '23:59:59')

const begin = (member: Member): Balance =>
  hasEverything(member)
    ? { POINTS: 2230, BONUS: 250, waiting: 35 }
    : sampleOf(member) === 'max'
      ? { POINTS: 1140, BONUS: 0, waiting: 0 }
      : { POINTS: 0, BONUS: 0, waiting: 0 }

/** What a member has to spend. Whoever earns or spends changes it here. */
export const balanceOf = (store: Store, member: Member) => store.of(member, 'balance', begin)

/** They come or go, and the history says why. */
export function movePoints(
  store: Store,
  member: Member,
  points: number,
  why: { type: string; typeName: string; transactionId?: number },
) {
  balanceOf(store, member).POINTS += points
  book(store, member, { ...why, points })
}

const household = new Set([100234, 100240])
const tiers = [
  {
    code: 'DRIVE',
    name: 'Drive',
    identifierType: 'RUVO_CARD',
    priority: 3,
    websiteCtx: 'tier-drive',
    sflId: 'tiers/drive.webp',
  },
  {
    code: 'ACTIVE',
    name: 'Active',
    identifierType: 'RUVO_CARD',
    priority: 2,
    websiteCtx: 'tier-active',
    sflId: 'tiers/active.webp',
  },
  {
    code: 'SPORT',
    name: 'Sport',
    identifierType: 'RUVO_CARD',
    priority: 1,
    websiteCtx: 'tier-sport',
    sflId: 'tiers/sport.webp',
  },
] as const
const schemas = [
  {
    code: 'RUVO_STATUS',
    name: 'Ruvo Status',
    domain: 'C',
    description: 'Status nach getankten Litern',
    recognitionTiers: tiers,
  },
  { code: 'PARTNER_STATUS', name: 'Partnerstatus', domain: 'C', description: null, recognitionTiers: [] },
]

interface Plan {
  code: string
  paymentVariant: string
  points?: number
  maxPoints?: number
  money?: number
  maxMoney?: number
}
interface Package {
  quantityInPackage: number
  pricePlans: readonly Plan[]
}
const packages = exampleOf('/me/point-operation-packages').answer as readonly Package[]
/** Under which type each is booked. */
const operations = {
  purchases: ['PF', 'Punkte gekauft'],
  prolongations: ['PL', 'Punkte verlängert'],
  'qualifying-point-purchases': ['PQ', 'Statuspunkte gekauft'],
  reinstatements: ['PE', 'Punkte zurückgeholt'],
  'point-donations': ['CD', 'Punkte gespendet'],
  transfers: ['PT', 'Punkte übertragen'],
} as const

/** What one item of an operation costs, and the points that it moves. */
function priceOf({ code, quantity, dynamicPoints }: { code: string; quantity: number; dynamicPoints?: number }) {
  const offer = packages.find(({ pricePlans }) => pricePlans.some((plan) => plan.code === code))
  if (!offer || !(quantity > 0)) throw invalid('Dieses Angebot gibt es nicht mehr.')
  const { points = 0, money = 0, maxPoints, maxMoney } = offer.pricePlans.find((plan) => plan.code === code)!
  const moved = offer.quantityInPackage * quantity
  if (dynamicPoints === undefined || !maxPoints || !maxMoney)
    return { points: points * quantity, money: money * quantity, moved }
  const left = (maxPoints - dynamicPoints / quantity) / (maxPoints - points)
  return { points: dynamicPoints, money: (money + left * (maxMoney - money)) * quantity, moved }
}

/** Points, tiers and cards: they come from the same card. */
export const points: Feature = ({ platform, gateway, partners, store }) => {
  const balances = ({ json, var: { member } }: MemberContext) => {
    if (!customerOf(store, member).identifiers.length)
      throw new Refusal(404, 'IDENTIFIER_NOT_ASSIGNED', 'Zu diesem Konto gehört noch keine Karte.')
    const rows = (one: Member) =>
      (['POINTS', 'BONUS'] as const)
        .map((pointType) => ({
          pointType,
          pointTypeName: pointTypes[pointType],
          points: balanceOf(store, one)[pointType],
          mainBalance: pointType === 'POINTS',
          balanceDate: new Date().toISOString(),
        }))
        .filter(({ points, mainBalance }) => points || mainBalance)
    const sum = (one: Member) => balanceOf(store, one).POINTS + balanceOf(store, one).BONUS
    const { waiting } = balanceOf(store, member)
    const shared = household.has(member.id) ? store.members.filter(({ id }) => household.has(id)) : []
    return json({
      totalPointBalance: sum(member),
      waitingToBookPointBalance: waiting,
      pointBalances: rows(member),
      ...(shared.length && {
        totalHouseholdPointBalance: shared.reduce((total, one) => total + sum(one), 0),
        waitingToBookHouseholdPointBalance: String(waiting),
        householdPointBalances: shared.flatMap((one) => rows(one).map((row) => ({ ...row, customerId: one.id }))),
      }),
    })
  }

  const held = ({ req, json, var: { member } }: MemberContext) => {
    if (req.param('code') !== 'RUVO_STATUS' || !hasEverything(member)) return json([])
    const [drive, active] = tiers
    return json([
      { id: 5501, endDate: endOf(365), tier: { ...active, startDate: endOf(-180) } },
      { id: '4410', tier: { ...drive, priority: String(drive.priority) } },
    ])
  }

  let transactions = 5_520_310
  const operate = async (
    { req, json, var: { member } }: MemberContext,
    [type, typeName]: readonly [string, string],
  ) => {
    const { packages, targetIdentifierNo } = await req.json()
    const prices = (packages as Parameters<typeof priceOf>[0][]).map(priceOf)
    const sum = (part: 'points' | 'money' | 'moved') => prices.reduce((total, price) => total + price[part], 0)
    const balance = balanceOf(store, member)
    if (sum('points') > balance.POINTS) throw invalid('Dafür hast du nicht genug Punkte.')
    const owns = (one: Member) =>
      customerOf(store, one).identifiers.some(({ identifierNo }) => identifierNo === targetIdentifierNo)
    const recipient = targetIdentifierNo && store.members.find((one) => one.id !== member.id && owns(one))
    if (targetIdentifierNo && !recipient) throw invalid('Zu dieser Nummer gehört keine Karte eines anderen Mitglieds.')
    const isBooked = req.query('simulate') !== 'true'
    const moneyAmount = Math.round(sum('money') * 100) / 100
    const transactionId = isBooked ? transactions++ : null
    const complete = (transactionId: number) => {
      const bought = type === 'PF' ? sum('moved') : 0
      const points = bought - sum('points')
      movePoints(store, member, points, { transactionId, type, typeName })
      if (recipient) movePoints(store, recipient, sum('moved'), { type, typeName: 'Punkte erhalten' })
    }
    // With money due it counts once that is paid.
    if (transactionId && moneyAmount)
      expectPayment(store, transactionId, {
        amount: Math.round(moneyAmount * 100),
        paid: () => complete(transactionId),
      })
    else if (transactionId) complete(transactionId)
    return json({
      transactionId,
      orderId: null,
      message: 'Erledigt.',
      points: sum('points'),
      moneyAmount,
      pointTypes: [],
    })
  }

  for (const backEnd of [platform, gateway]) {
    for (const [operation, type] of Object.entries(operations))
      backEnd.post(`/me/${operation}`, (context) => operate(context, type))
    backEnd.get('/me/balances', balances)
    backEnd.get('/me/recognition-schemas/:code/tiers', held)
  }

  platform.get('/me/points-expiration-forecast', ({ req, json, var: { member } }) => {
    const { POINTS } = balanceOf(store, member)
    const until = req.query('expirationDateTo') ?? ''
    const row = (expirationDate: string, points: number | string, pointType: keyof typeof pointTypes) => ({
      customerId: member.id,
      expirationDate,
      points,
      pointType,
      pointTypeName: pointTypes[pointType],
      mainBalance: pointType === 'POINTS',
    })
    const endOfMonth = (months: number) => {
      const now = new Date()
      return new Date(now.getFullYear(), now.getMonth() + 1 + months, 0, 23, 59, 59).toISOString()
    }
    const all = [row(endOfMonth(0), 120, 'POINTS'), row(endOfMonth(1), 80, 'POINTS'), row(endOfMonth(1), '50', 'BONUS')]
    const answer = POINTS > 200 ? all.filter(({ expirationDate }) => expirationDate <= until) : []
    return json(answer, 200, { 'X-Total-Count': String(answer.length) })
  })

  platform.get('/recognition-schemas', ({ json }) =>
    json(schemas.map(({ recognitionTiers: _, ...summary }) => summary)),
  )
  platform.get('/recognition-schemas/:code', ({ req, json }) => {
    const schema = schemas.find(({ code }) => code === req.param('code'))
    if (!schema) throw notFound()
    return json(schema)
  })

  platform.get('/me/identifiers', ({ json, var: { member } }) => {
    const answer = customerOf(store, member).identifiers.map(({ identifierNo }, at) => ({
      id: member.id * 10 + at,
      identifierNo,
      identifierTypeCode: 'RUVO_CARD',
      identifierTypeDescription: 'Ruvo Karte',
      status: 'A',
      statusName: 'Aktiv',
      redemptionEnabled: true,
      ordered: true,
      virtualGoogleCard: false,
      virtualAppleCard: false,
    }))
    return json(answer, 200, { 'X-Total-Count': String(answer.length) })
  })

  platform.post('/me/identifier-requests', async ({ req, body, var: { member } }) => {
    const { identifierNo } = await req.json()
    const taken = store.members.some((one) =>
      customerOf(store, one).identifiers.some((card) => card.identifierNo === identifierNo),
    )
    if (taken || !/^\d{16}$/.test(identifierNo))
      throw invalid('Diese Karte gibt es nicht, oder sie gehört schon zu einem Konto.')
    const record = customerOf(store, member)
    record.identifiers = [...record.identifiers, { identifierNo }]
    record.mainIdentifier ??= identifierNo
    return body(null, 204)
  })

  /** The codes that the partner has given out, each for one card. */
  const partnerCodes = new Map<string, string>()
  partners.get('/zurize/card', ({ html }) => {
    const code = `ZC-${randomInt(100_000, 1_000_000)}`
    partnerCodes.set(code, `704600009${randomInt(1_000_000, 10_000_000)}`)
    return html(
      partnerPage('Zurize Konto verbinden', {
        'Mit Ruvo Extras verbinden': `/cards/add/return?code=${code}`,
        'Mit einem verbrauchten Code zurück': '/cards/add/return?code=ZC-0',
      }),
    )
  })
  gateway.post('/app-zurize/me/add-zurize-idn', async ({ req, body, var: { member } }) => {
    const { ZurizeCode } = await req.json()
    const number = /^\d{16}$/.test(ZurizeCode) ? ZurizeCode : partnerCodes.get(ZurizeCode)
    partnerCodes.delete(ZurizeCode)
    if (!number) throw invalid('Der Code ist falsch oder schon verbraucht.')
    customerOf(store, member).identifiers = [{ identifierNo: number }]
    return body(null, 204)
  })
}
