import { type Feature, invalid, notFound } from './backEnds.ts'
import { exampleOf } from './examples.ts'
import { expectPayment } from './payments.ts'
import { balanceOf } from './points.ts'
import { hasEverything, type Member, type Store } from './store.ts'
import { book } from './transactions.ts'

export interface OrderedReward {
  code: string
  name: string
  pricePlanCode: string
  quantity: number
  /** Of one, and of all of them. */
  points: number
  totalPoints: number
  money: number
  totalMoney: number
  [detail: string]: unknown
}

export interface Order {
  orderId: number
  date: string
  deliveryMethod: string
  status: string
  totalPoints: number
  totalMoney: number
  transactionId: number
  cancellable: boolean
  rewards: readonly OrderedReward[]
  [detail: string]: unknown
}

const statuses = { WP: 'Wartet auf Zahlung', EX: 'In Bearbeitung', CL: 'Storniert' }
const example = exampleOf('/me/orders/{id}')
const examples = [example, ...(example.more ?? [])].map(({ answer }) => answer as Order)

function turn(order: Order, status: keyof typeof statuses) {
  const statusName = statuses[status]
  Object.assign(order, {
    status,
    statusName,
    cancellable: status === 'EX',
    lastModify: new Date().toISOString(),
    rewards: order.rewards.map((one) => ({ ...one, status, statusName })),
  })
}

/** An order waits until its money has come. */
function expectMoney(store: Store, order: Order) {
  const amount = Math.round(order.totalMoney * 100)
  expectPayment(store, order.transactionId, { amount, paid: () => turn(order, 'EX') })
}

export const ordersOf = (store: Store, member: Member) =>
  store.of(member, 'orders', () => {
    const all = hasEverything(member) ? structuredClone(examples) : []
    for (const order of all) {
      if (order.status === 'WP') expectMoney(store, order)
      // The history's own samples know of those that have arrived.
      if (order.status !== 'DE') book(store, member, { ...bookingOf(order), date: order.date })
    }
    return { all }
  })

let number = 61_041
let transaction = 5_530_000

/** The points go at once. */
export function placeOrder(
  store: Store,
  member: Member,
  order: Pick<Order, 'deliveryMethod' | 'totalPoints' | 'totalMoney' | 'rewards'> & Record<string, unknown>,
) {
  const placed: Order = {
    orderId: number++,
    transactionId: transaction++,
    date: new Date().toISOString(),
    partnerCode: 'RUVO',
    partnerName: 'Ruvo Tankstellen',
    customerId: member.id,
    channel: 'O',
    channelName: 'App',
    currencyCode: 'EUR',
    cancellable: true,
    status: '',
    ...order,
  }
  turn(placed, placed.totalMoney ? 'WP' : 'EX')
  if (placed.totalMoney) expectMoney(store, placed)
  const orders = ordersOf(store, member)
  orders.all = [placed, ...orders.all]
  move(store, member, placed, -1)
  return placed
}

/** Bonus points go when there are no others. */
function move(store: Store, member: Member, order: Order, sign: 1 | -1) {
  const points = sign * order.totalPoints
  const balance = balanceOf(store, member)
  balance.POINTS += points
  if (balance.POINTS < 0) {
    balance.BONUS += balance.POINTS
    balance.POINTS = 0
  }
  const returned = { transactionId: transaction++, type: 'RF', typeName: 'Rückgabe' }
  book(store, member, { ...bookingOf(order, points), ...(sign > 0 && returned) })
}

const bookingOf = ({ transactionId, totalPoints }: Order, points = -totalPoints) => ({
  transactionId,
  type: 'BR',
  typeName: 'Prämie',
  points,
})

/** What members have ordered for their points. */
export const orders: Feature = ({ platform, store }) => {
  const find = (member: Member, id: string) => {
    const found = ordersOf(store, member).all.find(({ orderId }) => String(orderId) === id)
    if (!found) throw notFound()
    return found
  }
  platform.get('/me/orders', ({ json, var: { member } }) =>
    json(
      ordersOf(store, member).all.map(({ orderId, date, deliveryMethod, status, statusName, partnerCode }) => {
        return { orderId, date, deliveryMethod, status, statusName, partnerCode }
      }),
    ),
  )
  platform.get('/me/orders/:id', ({ req, json, var: { member } }) => json(find(member, req.param('id'))))
  platform.post('/me/orders/:id{orderId=\\d+}/cancel', ({ req, body, var: { member } }) => {
    const order = find(member, req.param('id').slice('orderId='.length))
    if (!order.cancellable) throw invalid('Die Bestellung ist schon unterwegs.')
    turn(order, 'CL')
    move(store, member, order, 1)
    const paid = store.ledger.find(({ purchase, amount }) => purchase === String(order.transactionId) && amount > 0)
    if (paid) store.charge(member, { ...paid, amount: -paid.amount, about: 'REFUND' })
    return body(null, 204)
  })
}
