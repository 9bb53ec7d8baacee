import { type Feature, invalid, type MemberContext, notFound } from './backEnds.ts'
import { couponsOf } from './coupons.ts'
import { customerOf } from './customer.ts'
import { authorize } from './payments.ts'
import { balanceOf } from './points.ts'
import { station } from './stations.ts'
import type { Member, Store } from './store.ts'
import { countLitres } from './trackers.ts'
import { book, type Fuelling, keepFuelling } from './transactions.ts'

/** What somebody at the pump does, or what the pump does to him. */
const deeds = ['lift', 'hang-up', 'fail', 'leave', 'forget'] as const
type Deed = (typeof deeds)[number]

/** One that was paid for with the app, from its first second on; amounts in cents, litres in hundredths. */
interface Refuelling extends Fuelling {
  /** At the till there is none until he has scanned its code. */
  member: Member | undefined
  inquiry?: Inquiry
  /** The number of his card. */
  identifier?: string
  /** Ends the present wait. */
  happens?: (deed: Deed) => void
}

/** Points that were set aside for a refuelling. */
interface Inquiry {
  member: Member
  points: number
  discount: number
}

interface Forecourt {
  all: Map<number, Refuelling>
  inquiries: Map<number, Inquiry>
  /** How much faster than in life things go here. */
  speed: number
}
const forecourts = new WeakMap<Store, Forecourt>()
function forecourt(store: Store) {
  const known = forecourts.get(store) ?? { all: new Map(), inquiries: new Map(), speed: 1 }
  forecourts.set(store, known)
  return known
}

/** At every station. Whoever takes another pump can fuel. */
const closedPumps: Readonly<Record<number, { pumpRejectReason: string; pumpErrorCode: string }>> = {
  2: { pumpRejectReason: 'PUMP_IN_USE', pumpErrorCode: 'P07' },
  4: { pumpRejectReason: 'PUMP_DEFECT', pumpErrorCode: 'P13' },
}
const pricePerLitre = 156
const discountPerLitre = 3
const open = ['INITIAL', 'PENDING', 'AUTHORIZED', 'UNCOMPLETED']
const isOpen = ({ mobileTransactionStatus }: Fuelling) => open.includes(mobileTransactionStatus)

let numbers = 880_300
const begin = (values: Partial<Refuelling>): Refuelling => {
  const now = new Date()
  return {
    member: undefined,
    mobileTransactionId: numbers++,
    mobileTransactionStatus: 'INITIAL',
    localDate: new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString().slice(0, 19),
    processDate: now.toISOString(),
    currency: 'EUR',
    finalAmount: null,
    moneyDiscount: null,
    paymentStatus: null,
    pumpStatus: null,
    products: null,
    ...values,
  }
}

class Forgotten extends Error {}

/** So many seconds, unless somebody does something. */
async function wait(store: Store, refuelling: Refuelling, seconds: number) {
  const deed = await new Promise<Deed | undefined>((resolve) => {
    refuelling.happens = resolve
    setTimeout(() => resolve(undefined), (seconds * 1000) / forecourt(store).speed).unref()
  })
  if (deed === 'forget') throw new Forgotten('Nobody completes it')
  return deed
}

function fuel(litres: number) {
  const total = Math.round((litres * pricePerLitre) / 100)
  const product = { code: 'E10', plu: '102', description: 'Super E10', unitPrice: pricePerLitre, quantity: litres }
  const vatAmount = Math.round(total - total / 1.19)
  return { ...product, unitOfMeasure: 'l', discountAllowed: true, totalAmount: total, vatPercentage: 19, vatAmount }
}

/** The bank sets the money aside, and may ask first. Answers whether it has. */
async function setMoneyAside(store: Store, refuelling: Refuelling, method: { paymentMethodId: string }) {
  const { member, mobileTransactionId, amount } = refuelling
  const wanted = { transactionId: String(mobileTransactionId), amount: Number(amount), ...method }
  const payment = authorize(store, member!, wanted)
  Object.assign(refuelling, { mobileTransactionStatus: 'PENDING', paymentId: payment.id })
  const waits = () => payment.status === 'PENDING' || payment.declineReason === 'THREE_D_SECURE'
  while (waits()) {
    Object.assign(refuelling, { paymentStatus: payment.status, paymentRejectReason: payment.declineReason })
    await wait(store, refuelling, 0.3)
  }
  Object.assign(refuelling, { paymentStatus: payment.status, paymentRejectReason: payment.declineReason })
  return payment.status === 'AUTHORIZED'
}

/** The money is taken, once, and the history has it. */
async function settle(store: Store, refuelling: Refuelling, products: readonly ReturnType<typeof fuel>[]) {
  const { member, mobileTransactionId, inquiry, location, currency } = refuelling
  const total = products.reduce((sum, { totalAmount }) => sum + totalAmount, 0)
  const litres = products.reduce((sum, { quantity, unitOfMeasure }) => sum + (unitOfMeasure === 'l' ? quantity : 0), 0)
  // The till has taken it off already.
  const offPrice = refuelling.type === 'INDOOR' ? 0 : Math.round((litres * discountPerLitre) / 100)
  const moneyDiscount = Math.min(total, offPrice + (inquiry?.discount ?? 0))
  const finalAmount = total - moneyDiscount
  Object.assign(refuelling, { pumpStatus: null, paymentStatus: 'CAPTURING' })
  await wait(store, refuelling, 1.5)
  const about = refuelling.type === 'INDOOR' ? 'At the till' : `Pump ${refuelling.pumpNumber}`
  store.charge(member!, {
    purchase: String(mobileTransactionId),
    amount: finalAmount,
    currency: String(currency),
    about,
  })
  refuelling.paymentStatus = 'SUCCESS'
  await wait(store, refuelling, 1.5)

  // A pump can't tell whose they are without his card.
  const own =
    refuelling.type === 'INDOOR' ||
    customerOf(store, member!).identifiers.some(({ identifierNo }) => identifierNo === refuelling.identifier)
  const inShop = products.reduce((sum, one) => sum + (one.unitOfMeasure === 'l' ? 0 : one.totalAmount), 0)
  // As the terms promise.
  const points = own ? Math.floor(litres / 100) + 2 * Math.floor(inShop / 500) : 0
  balanceOf(store, member!).POINTS += points - (inquiry?.points ?? 0)
  if (own) countLitres(store, member!, litres / 100)
  const loyaltyTransactionId = 5_540_000 + mobileTransactionId
  const names = { type: 'ER', typeName: 'Einkauf', location, locationName: station(String(location))?.name }
  const value = { totalValue: finalAmount / 100, discountValue: moneyDiscount / 100, currencyCode: currency }
  book(store, member!, { transactionId: loyaltyTransactionId, ...names, points, ...value })
  const bought = { quantity: litres, productCode: 'E10', products, loyaltyTransactionId }
  end(store, refuelling, 'FINISHED', { finalAmount, moneyDiscount, ...bought })
}

function end(store: Store, refuelling: Refuelling, status: string, facts: object = {}) {
  Object.assign(refuelling, facts, { mobileTransactionStatus: status })
  keepFuelling(store, refuelling.member!, told(refuelling))
}

/** Whatever breaks in between, it ends. */
const run = (store: Store, refuelling: Refuelling, whole: Promise<void>) =>
  whole.catch((error) => {
    if (!(error instanceof Forgotten)) return end(store, refuelling, 'FAILED', { paymentStatus: 'NOT_AUTHORIZED' })
    const isTaken = refuelling.paymentStatus === 'SUCCESS'
    end(store, refuelling, 'UNCOMPLETED', isTaken ? {} : { paymentStatus: 'CAPTURE_FAILED' })
  })

/** From the tap to the receipt. */
async function runPump(store: Store, refuelling: Refuelling, method: { paymentMethodId: string }) {
  const taken = [...forecourt(store).all.values()].some(
    (other) =>
      other !== refuelling &&
      isOpen(other) &&
      other.mobileTransactionStatus !== 'UNCOMPLETED' &&
      other.location === refuelling.location &&
      other.pumpNumber === refuelling.pumpNumber,
  )
  const closed = taken ? closedPumps[2] : closedPumps[Number(refuelling.pumpNumber)]
  await wait(store, refuelling, 1.5)
  if (closed) return end(store, refuelling, 'FAILED', { pumpStatus: 'TEMPORARY_BLOCKED', ...closed })
  if (!(await setMoneyAside(store, refuelling, method))) return end(store, refuelling, 'FAILED')
  refuelling.mobileTransactionStatus = 'AUTHORIZED'
  if ((await wait(store, refuelling, 1.5)) === 'fail') return end(store, refuelling, 'ABORTED')
  refuelling.pumpStatus = 'INITIALIZED'
  const lifted = await wait(store, refuelling, 5)
  if (lifted === 'leave') return end(store, refuelling, 'CANCELLED', { paymentStatus: 'CANCELED' })
  if (lifted === 'fail') return end(store, refuelling, 'ABORTED')
  refuelling.pumpStatus = 'IN_PROGRESS'
  const began = Date.now()
  const stopped = await wait(store, refuelling, 8)
  if (stopped === 'fail') return end(store, refuelling, 'AWAITING_OFFLINE_CAPTURE')
  const full = Math.floor((Number(refuelling.amount) * 66) / pricePerLitre)
  const share = stopped ? Math.min(1, ((Date.now() - began) * forecourt(store).speed) / 8000) : 1
  await settle(store, refuelling, [fuel(Math.max(1, Math.round(full * share)))])
}

async function runTill(store: Store, refuelling: Refuelling, method: { paymentMethodId: string }) {
  if (!(await setMoneyAside(store, refuelling, method))) return end(store, refuelling, 'FAILED')
  refuelling.mobileTransactionStatus = 'AUTHORIZED'
  await settle(store, refuelling, refuelling.products as ReturnType<typeof fuel>[])
}

const told = ({ member: _, inquiry, identifier, happens, ...refuelling }: Refuelling): Fuelling => refuelling

/** Somebody stands at the till with his tank full: answers the code that its display shows. */
export function openTill(store: Store) {
  const coffee = { ...fuel(0), code: 'COFFEE', description: 'Kaffee, groß', unitPrice: 429, quantity: 100 }
  const products = [fuel(3241), { ...coffee, unitOfMeasure: 'St', totalAmount: 429, vatAmount: 68 }]
  const amount = products.reduce((sum, { totalAmount }) => sum + totalAmount, 0)
  const opened = begin({ type: 'INDOOR', location: '1001', amount, products })
  forecourt(store).all.set(opened.mobileTransactionId, opened)
  return opened.mobileTransactionId
}

/** The desk plays the one at the pump: whatever waits there goes on. */
export function doAtPump(store: Store, deed: string) {
  const running = [...forecourt(store).all.values()].filter(isOpen)
  for (const { happens } of running) happens?.(deed as Deed)
}

export function setSpeed(store: Store, speed: number) {
  forecourt(store).speed = speed
}

const offered = [
  { code: 'PLAN_FUEL_5', name: '5 € Tankrabatt', points: 500, discount: 500 },
  { code: 'PLAN_FUEL_10', name: '10 € Tankrabatt', points: 1000, discount: 1000 },
  { code: 'PLAN_FUEL_25', name: '25 € Tankrabatt', points: 2500, discount: 2500 },
]

/** The pumps and the tills of the stations, and who pays there with the app. */
export const refueling: Feature = ({ platform, gateway, store }) => {
  const { all, inquiries } = forecourt(store)
  const own = ({ req, var: { member } }: MemberContext) => {
    const found = all.get(Number(req.param('id')))
    // Whoever scans the code at the till takes it over.
    if (found?.type === 'INDOOR') found.member ??= member
    return found?.member === member ? found : undefined
  }

  for (const backEnd of [platform, gateway]) {
    // Only the platform sets a fixed amount aside.
    const enabled = backEnd === platform
    backEnd.get('/config/default-pre-auth-amount-param', ({ json }) => json({ enabled, value: '15000' }))
    backEnd.get('/customer-transactions', async ({ req, json, var: { member } }, next) => {
      const statuses = req.query('statuses')?.split(',')
      if (!statuses) return next()
      const running = [...all.values()].filter(
        (one) => one.member === member && statuses.includes(one.mobileTransactionStatus),
      )
      return json(running.toReversed().map(told), 200, { 'X-Total-Count': String(running.length) })
    })
    backEnd.get('/customer-transactions/:id', async (context, next) => {
      const found = own(context)
      return found ? context.json(told(found)) : next()
    })
    backEnd.post('/customer-transactions/init-pump-transaction', async ({ req, json, var: { member } }) => {
      const { location, partner, pumpNumber, amount, paymentMethodId, digitalPaymentToken, coupons, ...rest } =
        await req.json()
      const place = station(location)
      if (!place?.pays || partner !== 'RUVO') throw invalid('An dieser Tankstelle kannst du nicht mit der App zahlen.')
      if (!(pumpNumber > 0)) throw invalid('Diese Zapfsäule gibt es nicht.')
      if (!Number.isInteger(amount) || amount <= 0) throw invalid('Dieser Betrag geht nicht.')
      if (!paymentMethodId) throw invalid('Es fehlt, womit du bezahlst.')
      const inquiry = inquiries.get(rest.rewardInquiryId)
      if (rest.rewardInquiryId && inquiry?.member !== member) throw invalid('Diese Punkte sind nicht reserviert.')
      inquiries.delete(rest.rewardInquiryId)
      const used = new Set(
        (coupons as { couponNumbers: string[] }[] | undefined)?.flatMap(({ couponNumbers }) => couponNumbers),
      )
      for (const coupon of couponsOf(store, member)) if (used.has(coupon.couponNumber)) coupon.status = 'U'
      const started = begin({
        ...{ member, type: 'PREPAYMENT', location, pumpNumber, amount, paymentMethodId, inquiry },
        identifier: rest.identifier,
        pumpStatus: 'INITIALIZING',
      })
      all.set(started.mobileTransactionId, started)
      const method = { paymentMethodId, ...(digitalPaymentToken && { digitalPaymentToken }) }
      run(store, started, runPump(store, started, method))
      return json({ mobileTransactionId: started.mobileTransactionId })
    })
    backEnd.post('/customer-transactions/:id/process-indoor-transaction', async (context) => {
      const found = own(context)
      if (found?.type !== 'INDOOR') throw notFound()
      const isUnderWay = ['PENDING', 'AUTHORIZED', 'FINISHED'].includes(found.mobileTransactionStatus)
      if (isUnderWay || found.paymentStatus === 'SUCCESS') throw invalid('Dieser Einkauf ist schon bezahlt.')
      const method = await context.req.json()
      found.mobileTransactionStatus = 'PENDING'
      run(store, found, runTill(store, found, method))
      return context.json({ mobileTransactionId: found.mobileTransactionId })
    })
  }

  gateway.post('/appToMppa/me/reward-inquiries', async ({ req, json, var: { member } }) => {
    const simulate = req.query('simulate') === 'true'
    const reserve = ({ points, discount }: (typeof offered)[number]) => {
      const id = numbers++
      inquiries.set(id, { member, points, discount })
      return id
    }
    const pricePlans = offered.map(({ discount, ...plan }) => ({
      ...plan,
      ...(!simulate && { inquiryId: reserve({ discount, ...plan }) }),
    }))
    const reward = { code: 'FUEL_DISCOUNT', name: 'Punkte für Kraftstoff', firstSmallImageSflId: 'rewards/fuel.webp' }
    return json({ rewards: [{ ...reward, pricePlans }] })
  })
}
