import { BehaviorSubject, firstValueFrom } from 'rxjs'
import { lookAfter, spend } from '../../../core/changes/spend'
import { openTry } from '../../../core/changes/spendingNotes'
import { DatabaseService } from '../../../core/database/database'
import { ToldException, UnclearOutcomeException } from '../../../core/errors'
import { oneWindow, unlessBusy } from '../../../core/oneWindow'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { ExtCouponDatabaseModel } from '../../coupons/coupon'
import { CouponRepository } from '../../coupons/couponRepository'
import { Order, type OrderItem } from '../../orders/order'
import { OrdersRepository } from '../../orders/ordersRepository'
import { changedByOperation, PointsRefreshService } from '../../points/pointsRefreshService'
import { type BasketLine, lineKey, type OrderedLine } from './basket'
import { BasketRepository } from './basketRepository'
import { type RedemptionRequest, RedemptionResult } from './redemption'
import { notedOrder, noteOrder } from './sentOrder'

const orders = () => services.get(OrdersRepository)
/** There is one at a time, whatever lies in the basket. */
const ordering = 'order'

/** An order is on its way, also when the member has left the page from which he sent it. */
export const isOrdering = new BehaviorSubject(false)
let placing: Promise<RedemptionResult> | undefined

const lock = 'vyr_order'
/** Longer than an order with all that is looked up for it. */
const patience = 300_000

/** Places an order, once: from then on it has left the basket. */
export async function placeRedemption(request: RedemptionRequest) {
  placing = oneWindow(lock, patience, () => place(request))
  isOrdering.next(true)
  try {
    return await placing
  } finally {
    placing = undefined
    isOrdering.next(false)
  }
}

const changes = [...changedByOperation, Order, ExtCouponDatabaseModel]

async function place(request: RedemptionRequest) {
  // Another window may have ordered it.
  await services.get(DatabaseService).catchUp()
  const basket = await firstValueFrom(services.get(BasketRepository).watchStoredBasket())
  const isThere = ({ item }: BasketLine) =>
    basket.some((line) => lineKey(line.item) === lineKey(item) && line.item.quantity >= item.quantity)
  if (!request.lines.every(isThere)) throw new ToldException(t('rewards.basket_summary.changed'))
  const lines = request.lines.map(({ item: { rewardCode, pricePlanCode, points, quantity } }): OrderedLine => {
    return { rewardCode, pricePlanCode, points, quantity }
  })
  let ordered: readonly OrderedLine[] = lines
  const placed = await spend({
    name: ordering,
    before: async () => ({ known: (await orders().freshOrders()).map(({ orderId }) => orderId), lines }),
    async send(before) {
      if (before) await noteOrder({ ...before, lines })
      return services.get(BasketRepository).redeem(request, { simulate: false })
    },
    // The basket may be another one than at the first try.
    async look({ known, lines: first }) {
      const found = await find(known, [first, lines])
      if (found) ordered = found.ordered
      return found?.placed ?? null
    },
    looksMeanwhile: true,
    leadsBack: true,
    repeated: ({ known }, { orderId }) => repeated(known, orderId),
    changes,
    reread: rereadAfterOrder,
    unclear: t('rewards.basket_summary.unclear'),
  })
  await services.get(BasketRepository).clearBasket(ordered)
  await noteOrder(placed.orderId === null ? null : { lines: ordered, known: [], orderId: placed.orderId })
  return placed
}

/** Another phone may have ordered meanwhile: only what is the same is too much. */
async function repeated(known: readonly number[], placedId: number | null) {
  const added = await addedSince(known)
  if (added.length < 2) return null
  const all = await Promise.all(added.map(({ orderId }) => orders().freshOrder(orderId)))
  const placed = all.find((order) => order?.orderId === placedId)
  if (!placed?.rewards?.length) return null
  const count = all.filter((order) => order && contentsOf(order) === contentsOf(placed)).length
  return count > 1 ? t('rewards.basket_summary.repeated', { count }) : null
}

const contentsOf = ({ rewards }: Order) =>
  (rewards ?? [])
    .map(({ code, pricePlanCode, quantity, totalPoints }) => `${code} ${pricePlanCode} ${quantity} ${totalPoints}`)
    .toSorted()
    .join()

const addedSince = async (known: readonly number[]) =>
  (await orders().freshOrders()).filter(({ orderId }) => !known.includes(orderId))

let settling: Promise<RedemptionResult | null | undefined> | undefined
const untold = new WeakSet<RedemptionResult>()
const asNews = (placed: RedemptionResult) => {
  untold.add(placed)
  return placed
}

/**
 * The order whose answer never came, if it was placed all the same: it then leaves the basket. `isNews`: nobody has told
 * the member yet, so whoever asks does.
 */
export async function settleSentOrder() {
  const underWay = await placing?.catch(() => null)
  if (underWay) return { placed: underWay, isNews: false }
  // What another window is at, that one tells.
  settling ??= unlessBusy(lock, settle).finally(() => {
    settling = undefined
  })
  const placed = await settling
  return placed && { placed, isNews: untold.delete(placed) }
}

async function settle() {
  const sent = await notedOrder()
  if (!sent) return null
  if (sent.orderId !== undefined) {
    const order = await orders().freshOrder(sent.orderId)
    await noteOrder(null)
    return order && asNews(resultOf(order))
  }
  const found = await lookAfter(ordering, () => find(sent.known, [sent.lines])).catch(async (error) => {
    // Nobody can tell, as the member reads: no later look will.
    if (error instanceof UnclearOutcomeException) await noteOrder(null)
    throw error
  })
  if (found) await services.get(BasketRepository).clearBasket(sent.lines)
  if (found || !(await openTry(ordering))) await noteOrder(null)
  return found && asNews(found.placed)
}

function rereadAfterOrder(placed?: RedemptionResult) {
  // The payment comes first, where the network is poor, and then all of that.
  if (placed?.moneyAmount) return
  return Promise.all([
    services.get(PointsRefreshService).refreshAfterOperation(),
    services.get(CouponRepository).rereadCoupons(),
    orders().rereadOrders(),
  ])
}

/** One that wasn't there before, with what was in one of these baskets. */
async function find(known: readonly number[], baskets: readonly (readonly OrderedLine[])[]) {
  await orders().refreshOrders()
  const added = await addedSince(known)
  for (const { orderId } of added) {
    const order = await orders().freshOrder(orderId)
    const ordered = baskets.find((lines) => isSame(order?.rewards ?? [], lines))
    if (order && ordered) return { placed: resultOf(order), ordered }
  }
  // It may be this one all the same: its lines needn't name what they are.
  if (added.length) throw new UnclearOutcomeException(t('rewards.basket_summary.unclear'))
  return null
}

const isSame = (rewards: readonly OrderItem[], lines: readonly OrderedLine[]) =>
  textOf(rewards, 'pricePlanCode') === textOf(lines, 'pricePlanCode') ||
  textOf(rewards, 'code') === textOf(lines, 'rewardCode')

const textOf = <K extends string>(lines: readonly Readonly<Record<K, string | null>>[], key: K) =>
  lines
    .map((line) => line[key])
    .toSorted()
    .join()

function resultOf({ orderId, transactionId, totalPoints: points, totalMoney: moneyAmount }: Order) {
  return new RedemptionResult({ orderId, transactionId, points, moneyAmount })
}
