import { BehaviorSubject, firstValueFrom } from 'rxjs'
import { spend } from '../../../core/changes/spend'
import { isRefusal, ToldException } from '../../../core/errors'
import { oneWindow } from '../../../core/oneWindow'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { ExtCouponDatabaseModel } from '../../coupons/coupon'
import { CouponRepository } from '../../coupons/couponRepository'
import { Order } from '../../orders/order'
import { OrdersRepository } from '../../orders/ordersRepository'
import { changedByOperation, PointsRefreshService } from '../../points/pointsRefreshService'
import { RewardsRepository } from '../rewardsRepository'
import { type BasketLine, lineKey, type OrderedLine } from './basket'
import { type RedemptionRequest, RedemptionResult, redemptionBody } from './redemption'
import { notedOrder, noteOrder, type SentOrder } from './sentOrder'

const orders = () => services.get(OrdersRepository)
const plansOf = (all: readonly { pricePlanCode: string | null }[]) =>
  all
    .map((one) => one.pricePlanCode)
    .toSorted()
    .join()

/** An order is on its way, also when the member has left the page from which he sent it. */
export const isOrdering = new BehaviorSubject(false)
let placing: Promise<RedemptionResult> | undefined

const oneOrder = <T>(action: () => Promise<T>) => oneWindow('vyr_order', action)

/** Places an order, once: from then on it has left the basket. */
export async function placeRedemption(request: RedemptionRequest) {
  placing = oneOrder(() => place(request))
  isOrdering.next(true)
  try {
    return await placing
  } finally {
    placing = undefined
    isOrdering.next(false)
  }
}

async function place(request: RedemptionRequest) {
  // Another window may have ordered it while this one waited.
  const basket = await firstValueFrom(services.get(RewardsRepository).watchStoredBasket())
  const isThere = ({ item }: BasketLine) =>
    basket.some((line) => lineKey(line.item) === lineKey(item) && line.item.quantity >= item.quantity)
  if (!request.lines.every(isThere)) throw new ToldException(t('rewards.basket_summary.changed'))
  const lines = request.lines.map(({ item: { rewardCode, pricePlanCode, points, quantity } }): OrderedLine => {
    return { rewardCode, pricePlanCode, points, quantity }
  })
  const before = await orders()
    .freshOrders()
    .catch(() => null)
  const sent = before && { known: before.map(({ orderId }) => orderId), lines }
  await noteOrder(sent)
  try {
    const result = await spend({
      name: `order ${JSON.stringify(redemptionBody(request))}`,
      send: () => services.get(RewardsRepository).redeem(request, { simulate: false }),
      look: sent ? () => find(sent) : undefined,
      looksMeanwhile: true,
      changes: [...changedByOperation, Order, ExtCouponDatabaseModel],
      reread: rereadAfterOrder,
      unclear: t('rewards.basket_summary.unclear'),
    })
    await services.get(RewardsRepository).clearBasket(lines)
    await noteOrder(result.orderId === null ? null : { lines, known: [], orderId: result.orderId })
    return result
  } catch (error) {
    // Else the back end may still be at it.
    if (isRefusal(error)) await noteOrder(null)
    throw error
  }
}

let settling: Promise<RedemptionResult | null> | undefined
const untold = new WeakSet<RedemptionResult>()

/**
 * The order whose answer never came, if it was placed all the same: it then leaves the basket. `isNews`: nobody has told
 * the member yet, so whoever asks does.
 */
export async function settleSentOrder() {
  const underWay = await placing?.catch(() => null)
  if (underWay) return { placed: underWay, isNews: false }
  settling ??= oneOrder(settle).finally(() => {
    settling = undefined
  })
  const placed = await settling
  return placed && { placed, isNews: untold.delete(placed) }
}

async function settle() {
  const sent = await notedOrder()
  if (!sent) return null
  const placed = sent.orderId === undefined ? await find(sent) : resultOf(await orders().freshOrder(sent.orderId))
  if (placed) {
    untold.add(placed)
    if (sent.orderId === undefined) await services.get(RewardsRepository).clearBasket(sent.lines)
  }
  await noteOrder(null)
  return placed
}

function rereadAfterOrder(placed?: RedemptionResult) {
  // The payment comes first, where the network is poor, and then all of that.
  if (placed?.moneyAmount) return
  services.get(PointsRefreshService).refreshAfterOperation()
  services.get(CouponRepository).rereadCoupons()
  orders().rereadOrders()
}

/** One that wasn't there before, with what was in the basket. */
async function find({ known, lines }: SentOrder) {
  await orders().refreshOrders()
  for (const { orderId } of await orders().freshOrders()) {
    if (known.includes(orderId)) continue
    const order = await orders().freshOrder(orderId)
    if (plansOf(order?.rewards ?? []) === plansOf(lines)) return resultOf(order)
  }
  return null
}

function resultOf(order: Order | null) {
  if (!order) return null
  const { orderId, transactionId, totalPoints: points, totalMoney: moneyAmount } = order
  return new RedemptionResult({ orderId, transactionId, points, moneyAmount })
}
