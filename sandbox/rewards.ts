import type { Context } from 'hono'
import { type Feature, invalid, type MemberContext, notFound, Refusal } from './backEnds.ts'
import { catalogue, categories, type Plan } from './catalogue.ts'
import { couponsOf } from './coupons.ts'
import { customerOf } from './customer.ts'
import { type OrderedReward, ordersOf, placeOrder } from './orders.ts'
import { balanceOf } from './points.ts'
import { isNew, type Member, type Store } from './store.ts'

interface Line {
  pricePlanCode: string
  quantity: number
  /** Of the whole line, where the member divides the price. */
  points?: number
}

interface Redemption {
  rewards: readonly Line[]
  coupons?: readonly string[]
  paymentMethod?: string
  comment?: string
  deliveryAddress?: Record<string, string>
}

const cents = (money: number) => Math.round(money * 100)

/** In points and cents. */
function unitPrice({ points, maxPoints, money, maxMoney }: Plan, given?: number) {
  const least = points ?? 0
  if (!maxPoints) return { points: least, money: cents(money ?? 0) }
  const chosen = given ?? least
  if (chosen < least || chosen > maxPoints) throw invalid('So viele Punkte kann diese Prämie nicht kosten.')
  const [low, high] = [money ?? 0, maxMoney ?? 0]
  return { points: chosen, money: cents(low + ((maxPoints - chosen) * (high - low)) / (maxPoints - least)) }
}

function ordered({ pricePlanCode, quantity, points }: Line, at: number) {
  const reward = catalogue.find(({ pricePlans }) => pricePlans.some(({ code }) => code === pricePlanCode))
  if (!reward || !(quantity > 0)) throw invalid('Eine Prämie in deinem Warenkorb gibt es nicht mehr.')
  const plan = reward.pricePlans.find(({ code }) => code === pricePlanCode)!
  const unit = unitPrice(plan, points && points / quantity)
  const line: OrderedReward = {
    id: at + 1,
    code: reward.code,
    name: reward.name,
    pricePlanCode,
    quantity,
    points: unit.points,
    totalPoints: unit.points * quantity,
    money: unit.money / 100,
    totalMoney: (unit.money * quantity) / 100,
    pointType: 'POINTS',
    pointTypeName: 'Punkte',
    supplier: 'WAREHOUSE_1',
    supplierName: 'Lager Köln',
    imageId: reward.firstSmallImageSflId,
  }
  return { reward, line }
}

/** What it costs, or why it can't be had. */
function price(store: Store, member: Member, { rewards, coupons = [] }: Redemption) {
  const lines = rewards.map(ordered)
  const before = ordersOf(store, member).all.filter(({ status }) => status !== 'CL')
  const count = (code: string, of: readonly OrderedReward[]) =>
    of.filter((one) => one.code === code).reduce((sum, { quantity }) => sum + quantity, 0)
  for (const { reward } of lines) {
    const limit = reward.orderLimits?.[0]?.orderLimit ?? Number.POSITIVE_INFINITY
    const had = count(
      reward.code,
      before.flatMap((order) => order.rewards),
    )
    const wanted = count(
      reward.code,
      lines.map(({ line }) => line),
    )
    if (had + wanted > limit) {
      const most = `„${reward.name}“ kannst du höchstens ${limit === 1 ? 'einmal' : `${limit}\u2011mal`} bestellen.`
      throw invalid(had ? `${most} Bisher bestellt: ${had}.` : most)
    }
  }
  const used = coupons.map((number) => {
    const coupon = couponsOf(store, member).find(({ couponNumber }) => couponNumber === number)
    if (coupon?.status !== 'I' || coupon.type !== 'REWARD_10') throw invalid('Dieser Coupon gilt nicht für Prämien.')
    return coupon
  })
  const points = lines.reduce((sum, { line }) => sum + line.totalPoints, 0)
  const { POINTS, BONUS } = balanceOf(store, member)
  if (points > POINTS + BONUS) throw invalid('Dafür hast du nicht genug Punkte.')
  const money = lines.reduce((sum, { line }) => sum + cents(line.totalMoney), 0)
  // It would be used up for nothing.
  if (used.length && !money) throw invalid('Dieser Coupon gilt nur für den Teil des Preises, den du in Euro bezahlst.')
  const discount = used.length ? Math.round(money / 10) : 0
  return { lines, used, points, money: money - discount, discount }
}

const limited = <T extends object>({ description: _, ...rest }: T & { description?: unknown }) => rest

/** The catalogue, the member's wishes, and what he orders. */
export const rewards: Feature = ({ platform, gateway, store }) => {
  const wishes = (member: Member) => store.of(member, 'wishlist', () => new Set(isNew(member) ? [] : ['THERMO_MUG']))

  const list = ({ req, json }: Context) => {
    // Benefits and stamps ask for theirs.
    const tags = req.query('assignedTagCodes')?.split(',')
    const all = catalogue.filter(({ assignedTagCodes }) => !tags || tags.some((tag) => assignedTagCodes?.includes(tag)))
    return json(all.map(limited), 200, { 'X-Total-Count': String(all.length) })
  }
  const find = (code: string) => {
    const found = catalogue.find((one) => one.code === code)
    if (!found) throw notFound()
    return found
  }

  const redeem = async ({ req, json, var: { member } }: MemberContext) => {
    const redemption: Redemption = await req.json()
    const { lines, used, points, money, discount } = price(store, member, redemption)
    const result = {
      transactionId: null as number | null,
      orderId: null as number | null,
      message: null as string | null,
      points,
      moneyAmount: money / 100,
      moneyDiscount: discount / 100,
      bonusPoints: 0,
      pointTypes: points ? [{ pointType: 'POINTS', pointTypeName: 'Punkte', points, mainBalance: true }] : [],
    }
    if (req.query('simulate') === 'true') return json(result)

    const { deliveryMethod, deliveryMethodName } = lines[0]!.reward
    const { deliveryAddress, comment, paymentMethod } = redemption
    const goesHome = lines.some(({ reward }) => reward.deliveryMethod === 'H')
    if (goesHome && !deliveryAddress?.street) throw invalid('Wohin sollen wir liefern?')
    if (money && paymentMethod !== 'CC') throw invalid('Es fehlt, wie du bezahlst.')
    const [firstName, ...names] = (deliveryAddress?.name ?? '').split(' ')
    const { orderId, transactionId } = placeOrder(store, member, {
      deliveryMethod,
      deliveryMethodName,
      totalPoints: points,
      totalMoney: money / 100,
      totalQuantity: lines.reduce((sum, { line }) => sum + line.quantity, 0),
      paymentMethod,
      paymentMethodName: money ? 'Punkte und Karte' : 'Punkte',
      identifierNo: customerOf(store, member).identifiers[0]?.identifierNo,
      comment,
      // The app names one for vouchers, too.
      deliveryAddress: goesHome ? { ...deliveryAddress, firstName, lastName: names.join(' ') } : undefined,
      rewards: lines.map(({ line }) => line),
    })
    for (const coupon of used) coupon.status = 'U'
    return json({ ...result, orderId, transactionId, message: 'Vielen Dank für deine Bestellung.' })
  }

  for (const backEnd of [platform, gateway]) {
    const own = (context: MemberContext, next: () => Promise<void>) =>
      context.req.query('types') === 'C,V,S,L' ? Promise.resolve(list(context)) : next()
    backEnd.get('/rewards', list)
    backEnd.get('/me/rewards', own)
    backEnd.get('/rewards/:code', ({ req, json }) => json(find(req.param('code'))))
    backEnd.get('/me/rewards/:code', ({ req, json, var: { member } }) => {
      const reward = find(req.param('code'))
      return json({ ...reward, inWishlist: wishes(member).has(reward.code) })
    })
    backEnd.post('/me/redemptions', redeem)
    backEnd.get('/me/wishlist', ({ json, var: { member } }) => json([...wishes(member)].map((code) => ({ code }))))
    backEnd.post('/me/wishlist/:code', ({ req, body, var: { member } }) => {
      const own = wishes(member)
      if (own.has(req.param('code'))) throw new Refusal(400, 'REWARD_ALREADY_ON_WISHLIST')
      own.add(req.param('code'))
      return body(null, 204)
    })
    backEnd.delete('/me/wishlist/:code', ({ req, body, var: { member } }) => {
      if (!wishes(member).delete(req.param('code'))) throw new Refusal(400, 'REWARD_NOT_ON_WISHLIST')
      return body(null, 204)
    })
  }
  platform.get('/dictionary/R/categories', ({ json }) => json(categories))
}
