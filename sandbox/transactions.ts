import { type Feature, type MemberContext, notFound } from './backEnds.ts'
import { exampleOf } from './examples.ts'
import { linesPdf } from './pdf.ts'
import { booked } from './stations.ts'
import { day, hasEverything, instant, isNew, type Member, type Store } from './store.ts'

interface Booking {
  transactionId: number
  date: string
  type: string
  [detail: string]: unknown
}
/** What was paid for with the app, at a pump or at a till. */
export interface Fuelling {
  mobileTransactionId: number
  mobileTransactionStatus: string
  localDate: string
  finalAmount: number | null
  [detail: string]: unknown
}
interface History {
  booked: readonly Booking[]
  fuelled: readonly Fuelling[]
}

/** What only the answer for one of them tells. */
const details = [
  'products',
  'issuedCoupons',
  'usedCoupons',
  'reversedCoupons',
  'triggeredRules',
  'counters',
  'attributes',
]
const listed = <T extends object>(one: T) =>
  Object.fromEntries(Object.entries(one).filter(([key]) => !details.includes(key)))

const goods = [
  { code: 'WIPER', name: 'Scheibenreiniger-Konzentrat „Citrus Frisch“, 5-Liter-Kanister mit Ausgießer', value: 12.99 },
  { code: 'WASH_PREMIUM', name: 'Premium-Wäsche', value: 14.99 },
  { code: 'COFFEE', name: 'Kaffee, groß', value: 4.29 },
]
const balances = (points = 0) =>
  points ? [{ pointType: 'POINTS', pointTypeName: 'Punkte', points, mainBalance: true }] : []
const cents = (amount: number) => Math.round(amount * 100) / 100

/** A member who fuels every few days, and pays for it with the app every third time. */
function purchase(number: number, customer: object): { booking: Booking; fuelling?: Fuelling } {
  const at = `${day(-35 - number * 4)}T${String(7 + (number % 13)).padStart(2, '0')}:${10 + (number % 49)}:00`
  const [station, extra] = [booked[number % 3]!, number % 4 ? undefined : goods[(number / 4) % 3]]
  const litres = cents(18 + ((number * 7.31) % 35))
  const [fuel, discount] = [cents(litres * 1.559), cents(litres * 0.03)]
  const total = cents(fuel - discount + (extra?.value ?? 0))
  const points = Math.round(total)
  const transactionId = 5_510_000 - number
  const booking = {
    ...customer,
    ...station,
    transactionId,
    localDate: at,
    date: new Date(at).toISOString(),
    type: 'ER',
    typeName: 'Einkauf',
    points,
    totalValue: total,
    discountValue: discount,
    pointsBalances: balances(points),
    products: [
      {
        code: 'E10',
        name: 'Super E10',
        quantity: litres,
        value: fuel,
        discounts: [{ amount: discount, ruleCode: 'RULE_3_CENT', name: '3 Cent Rabatt je Liter' }],
      },
      ...(extra ? [{ ...extra, quantity: 1 }] : []),
    ],
    triggeredRules: [{ code: 'RULE_BASE', ruleShortName: 'Basispunkte', pointsTextVal: `POINTS:${points}` }],
  }
  if (number % 3) return { booking }
  const fuelling = {
    mobileTransactionId: 870_000 - number,
    mobileTransactionStatus: 'FINISHED',
    localDate: at,
    type: 'PREPAYMENT',
    quantity: Math.round(litres * 100),
    finalAmount: Math.round(total * 100),
    moneyDiscount: Math.round(discount * 100),
    pumpNumber: 1 + (number % 4),
    currency: 'EUR',
    productCode: 'E10',
    location: station.location,
    loyaltyTransactionId: transactionId,
  }
  return { booking, fuelling }
}

function begin(member: Member): History {
  if (isNew(member)) return { booked: [], fuelled: [] }
  const list = exampleOf('/me/transactions').answer as readonly Booking[]
  const one = exampleOf('/me/transactions/{id}')
  const told = [one.answer as Booking, ...(one.more ?? []).flatMap(({ answer = [] }) => answer as Booking)]
  const fuelled = exampleOf('/customer-transactions').answer as readonly Fuelling[]
  const own = { customerId: member.id }
  const recent = list.map((booking) => ({
    pointsBalances: balances(booking.points as number),
    ...booking,
    ...told.find(({ transactionId }) => transactionId === booking.transactionId),
    ...own,
  }))
  if (!hasEverything(member)) return { booked: recent, fuelled }

  const { identifierNo, status, statusName, currencyCode, partner, partnerName } = recent[0]! as Record<string, unknown>
  const common = { ...own, identifierNo, status, statusName, currencyCode, partner, partnerName }
  const other = (one.more ?? []).flatMap(({ changes }, at): Booking[] => {
    if (!changes) return []
    const date = instant(-1 - 12 * at, '12:00:00')
    const pointsBalances = balances((changes as { points?: number }).points)
    return [{ ...common, transactionId: 5_519_000 - at, date, type: '', pointsBalances, ...changes }]
  })
  const usual = Array.from({ length: 240 }, (_, number) => purchase(number, common))
  return {
    booked: [...recent, ...other, ...usual.map(({ booking }) => booking)],
    fuelled: [...fuelled, ...usual.flatMap(({ fuelling = [] }) => fuelling)],
  }
}

const historyOf = (store: Store, member: Member) => store.of(member, 'transactions', begin)

let number = 5_535_000
/** What a member has just done shows in the history. */
export function book(
  store: Store,
  member: Member,
  booking: { type: string; typeName: string; points: number; [detail: string]: unknown },
) {
  const history = historyOf(store, member)
  const done = {
    transactionId: number++,
    customerId: member.id,
    date: new Date().toISOString(),
    status: 'B',
    statusName: 'Gebucht',
    pointsBalances: balances(booking.points),
  }
  history.booked = [{ ...done, ...booking }, ...history.booked]
}

/** Once it has ended it is part of the history. */
export function keepFuelling(store: Store, member: Member, fuelling: Fuelling) {
  const history = historyOf(store, member)
  // At the till, a payment that has failed is tried again.
  const others = history.fuelled.filter(
    ({ mobileTransactionId }) => mobileTransactionId !== fuelling.mobileTransactionId,
  )
  history.fuelled = [fuelling, ...others]
}

/** What members have bought, earned and spent. */
export const transactions: Feature = ({ platform, gateway, store }) => {
  for (const backEnd of [platform, gateway]) {
    const own = (context: MemberContext) => historyOf(store, context.var.member)
    const paged = (context: MemberContext, all: readonly object[]) => {
      const first = Number(context.req.query('firstResult') ?? 0)
      return context.json(all.slice(first, first + 100).map(listed), 200, { 'X-Total-Count': String(all.length) })
    }
    const fuelling = (context: MemberContext) => {
      const found = own(context).fuelled.find((one) => String(one.mobileTransactionId) === context.req.param('id'))
      return found?.mobileTransactionStatus ? found : undefined
    }

    backEnd.get('/me/transactions', (context) => {
      const types = context.req.query('transactionTypes')?.split(',')
      return paged(
        context,
        own(context).booked.filter(({ type }) => !types || types.includes(type)),
      )
    })
    const one = (context: MemberContext) => {
      const found = own(context).booked.find(({ transactionId }) => String(transactionId) === context.req.param('id'))
      if (!found) throw notFound()
      return context.json(found)
    }
    backEnd.get('/me/transactions/:id', one)
    backEnd.get('/me/account/transactions/:id', one)
    backEnd.get('/customer-transactions', (context, next) =>
      context.req.query('statuses') ? next() : Promise.resolve(paged(context, own(context).fuelled)),
    )
    // One that still runs is not in the history.
    backEnd.get('/customer-transactions/:id', async (context, next) => {
      const found = fuelling(context)
      return found ? context.json(found) : next()
    })
    backEnd.get('/customer-transactions/:id/receipt', (context) => {
      const found = fuelling(context)
      if (found?.mobileTransactionStatus !== 'FINISHED') throw notFound()
      return context.body(linesPdf(receipt(found)), 200, { 'content-type': 'application/pdf' })
    })
  }
}

function receipt({ mobileTransactionId, localDate, location, pumpNumber, finalAmount, moneyDiscount }: Fuelling) {
  const money = (amount: unknown) => `${(Number(amount) / 100).toFixed(2).replace('.', ',')} €`.padStart(12)
  const station = booked.find((one) => one.location === location)
  const total = Number(finalAmount)
  const tax = total - total / 1.19
  const row = (label: string, value: string) => label.padEnd(28) + value
  return [
    station?.locationName ?? 'Ruvo',
    'Ruvo Deutschland GmbH',
    '-'.repeat(40),
    row('Beleg', String(mobileTransactionId).padStart(12)),
    row('Datum', new Date(localDate).toLocaleDateString('de', { dateStyle: 'medium' }).padStart(12)),
    ...(pumpNumber ? [row('Zapfsäule', String(pumpNumber).padStart(12))] : []),
    '',
    row('Super E10', money(total + Number(moneyDiscount ?? 0))),
    ...(moneyDiscount ? [row('3 Cent Rabatt je Liter', money(-Number(moneyDiscount)))] : []),
    '-'.repeat(40),
    row('SUMME', money(total)),
    row('darin 19 % MwSt.', money(tax)),
    '',
    'Bezahlt mit der Ruvo Extras App',
    'Vielen Dank und gute Fahrt!',
  ]
}
