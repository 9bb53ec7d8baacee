import type { Context } from 'hono'
import { type BackEnd, type Feature, invalid, type MemberContext, notFound } from './backEnds.ts'
import { bankPage } from './bankPage.ts'
import { hostedPage, openCard, providerSession } from './cardProvider.ts'
import { exampleOf } from './examples.ts'
import { isNew, type Member, type Store } from './store.ts'

/** A card or a wallet. By its last four digits a card behaves as below. */
export interface Method {
  id: string
  createDate: string
  merchantId: string
  type: string
  identifier: string | null
  last4: string | null
  expiresYear: number | null
  expiresMonth: number | null
  status: string
  isDefault: boolean
}

/** Any other card pays at once. */
const behaviours: Record<string, 'asks' | 'refused' | 'late'> = { 3220: 'asks', '0002': 'refused', '0119': 'late' }
export const behaviourOf = ({ last4 }: Pick<Method, 'last4'>) => behaviours[last4 ?? '']

interface Payment {
  id: string
  member: Member
  createDate: string
  updateDate: string
  transactionId: string
  transactionName: string
  /** Taken when it succeeds, or only set aside until it's known how much has run into the tank. */
  type: 'CHARGE' | 'PREAUTHORIZATION'
  paymentMethodId: string | null
  merchantId: string | null
  amount: number | null
  currency: string | null
  status: string
  declineReason: string | null
}

/** What was bought and is not paid yet. */
interface Due {
  amount: number
  /** Books what depends on the money. */
  paid: () => void
}

/** All payments, by their ids: the bank asks about them too. */
const ledgers = new WeakMap<Store, { payments: Map<string, Payment>; due: Map<string, Due> }>()
function ledgerOf(store: Store) {
  const known = ledgers.get(store) ?? { payments: new Map(), due: new Map() }
  ledgers.set(store, known)
  return known
}

/** `amount` is in cents. */
export const expectPayment = (store: Store, transactionId: number, due: Due) =>
  void ledgerOf(store).due.set(String(transactionId), due)

const methodsOf = (store: Store, member: Member) =>
  store.of(member, 'paymentMethods', () => {
    const all = exampleOf('/me/payment-service/payment-methods').answer as Method[]
    const visa = { ...all[0]!, isDefault: false }
    if (isNew(member)) return { all: [] as readonly Method[] }
    const others = [
      { ...visa, id: 'pm-3220', last4: '3220', createDate: '2024-05-01T08:00:00.000Z' },
      { ...visa, id: 'pm-0002', last4: '0002', createDate: '2024-04-01T08:00:00.000Z', identifier: 'AMERICAN_EXPRESS' },
    ]
    return { all: [...all, ...others] as readonly Method[] }
  })

const later = (seconds: number, action: () => void) => void setTimeout(action, seconds * 1000).unref()
const noCard = { identifier: null, last4: null, expiresYear: null, expiresMonth: null }
const isExpired = ({ expiresYear, expiresMonth }: Pick<Method, 'expiresYear' | 'expiresMonth'>) =>
  !!expiresYear && Date.now() >= new Date(expiresYear, expiresMonth ?? 12).getTime()

let numbers = 70_100
/** A payment that nobody has paid with anything yet. */
function openPayment(store: Store, member: Member, transactionId: string, transactionName: string) {
  const now = new Date().toISOString()
  const payment: Payment = {
    id: `pay-${numbers++}`,
    member,
    createDate: now,
    updateDate: now,
    transactionId,
    transactionName,
    type: 'CHARGE',
    paymentMethodId: null,
    merchantId: null,
    amount: null,
    currency: null,
    status: 'NEW',
    declineReason: null,
  }
  ledgerOf(store).payments.set(payment.id, payment)
  return payment
}

function turn(payment: Payment, status: string, declineReason: string | null = null) {
  Object.assign(payment, { status, declineReason, updateDate: new Date().toISOString() })
}

function succeed(store: Store, payment: Payment) {
  if (payment.type === 'PREAUTHORIZATION') return turn(payment, 'AUTHORIZED')
  turn(payment, 'SUCCESS')
  const { member, transactionId, transactionName, amount, currency } = payment
  store.charge(member, { purchase: transactionId, amount: amount!, currency: currency!, about: transactionName })
  ledgerOf(store).due.get(transactionId)?.paid()
}

/** The card decides, and the bank behind it. */
function decide(store: Store, payment: Payment, method: Method) {
  const behaviour = behaviourOf(method)
  turn(payment, payment.type === 'CHARGE' ? 'CHARGING' : 'PENDING')
  later(behaviour === 'late' ? 20 : 1.5, () => {
    if (isExpired(method)) turn(payment, 'DECLINED', 'EXPIRED_CARD')
    else if (behaviour === 'refused') turn(payment, 'DECLINED', 'INSUFFICIENT_FUNDS')
    else if (behaviour === 'asks') turn(payment, 'DECLINED', 'THREE_D_SECURE')
    else succeed(store, payment)
  })
}

/** Sets an amount aside, in cents: its status says what has become of it. */
export function authorize(
  store: Store,
  member: Member,
  wanted: { transactionId: string; paymentMethodId: string; amount: number; digitalPaymentToken?: string },
) {
  const payment = openPayment(store, member, wanted.transactionId, 'REFUELING')
  const method = usable(store, member, wanted)
  Object.assign(payment, { ...wanted, type: 'PREAUTHORIZATION', merchantId: method.merchantId, currency: 'EUR' })
  decide(store, payment, method)
  return payment
}

function usable(store: Store, member: Member, wanted: { paymentMethodId: string; digitalPaymentToken?: string }) {
  const method = methodsOf(store, member).all.find(({ id }) => id === wanted.paymentMethodId)
  if (method?.status !== 'ACTIVE') throw invalid('Diese Zahlungsmethode gibt es nicht mehr.')
  if (method.type !== 'CARD' && !wanted.digitalPaymentToken) throw invalid('Es fehlt die Freigabe aus dem Wallet.')
  return method
}

/** Cards and wallets, what is paid with them, and the bank that may ask first. */
export const payments: Feature = ({ platform, gateway, others, store }) => {
  const { payments, due } = ledgerOf(store)
  /** The bank asks whose they are. */
  const newCards = new Map<string, Member>()
  const shown = ({ member, ...payment }: Payment, origin: string) => ({
    ...payment,
    customerId: member.id,
    nextAction:
      payment.declineReason === 'THREE_D_SECURE'
        ? { type: 'redirect_url', clientSecret: null, url: `${origin}/bank/${payment.id}` }
        : null,
  })

  const methods = (backEnd: BackEnd, own: string) => {
    const find = ({ req, var: { member } }: MemberContext) => {
      const found = methodsOf(store, member).all.find(({ id }) => id === req.param('id'))
      if (!found) throw notFound()
      return found
    }
    backEnd.get(`${own}/:id`, (context) => context.json(find(context)))
    backEnd.patch(`${own}/:id`, async (context) => {
      const method = find(context)
      const { isDefault } = await context.req.json()
      const { all } = methodsOf(store, context.var.member)
      for (const one of all) if (isDefault || one === method) one.isDefault = isDefault && one === method
      return context.body(null, 204)
    })
    backEnd.delete(`${own}/:id`, (context) => {
      const method = find(context)
      const kept = methodsOf(store, context.var.member)
      kept.all = kept.all.filter((one) => one !== method)
      return context.body(null, 204)
    })
    backEnd.post(own, async ({ req, json, var: { member } }) => {
      const { type, merchantId, providerMethodId, setAsDefault = false } = await req.json()
      const card = type === 'CARD' ? openCard(providerMethodId) : noCard
      if (!card) throw invalid('Diese Karte kann nicht gelesen werden.')
      if (isExpired(card)) throw invalid('Diese Karte ist abgelaufen.')
      const behaviour = behaviourOf(card)
      if (behaviour === 'refused') throw invalid('Ihre Bank lehnt diese Karte ab.')
      const method: Method = {
        id: `pm-${(numbers++).toString(16)}`,
        createDate: new Date().toISOString(),
        merchantId,
        type,
        ...card,
        status: behaviour === 'asks' ? 'PENDING' : 'ACTIVE',
        isDefault: false,
      }
      const kept = methodsOf(store, member)
      if (setAsDefault) for (const one of kept.all) one.isDefault = false
      kept.all = [...kept.all, { ...method, isDefault: setAsDefault }]
      if (behaviour === 'asks') newCards.set(method.id, member)
      const url = `${new URL(req.url).origin}/bank/${method.id}`
      const nextAction = behaviour === 'asks' ? { type: 'redirect_url', clientSecret: null, url } : null
      return json({ id: method.id, nextAction }, 201, { location: `${own}/${method.id}` })
    })
  }

  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me/payment-service/payment-methods', ({ json, var: { member } }) =>
      json(methodsOf(store, member).all),
    )
    const session = ({ req, json }: Context) => json(providerSession(new URL(req.url).origin))
    // Also for who has nothing to pay with yet.
    const merchantsOfGateway = '/appToMppa/me/payment-service/merchants'
    for (const merchants of ['/payment-service/merchants', merchantsOfGateway]) {
      backEnd.get(merchants, ({ json }) => json(exampleOf(merchantsOfGateway).answer as object))
      backEnd.get(`${merchants}/:id`, ({ json }) => json(exampleOf(`${merchantsOfGateway}/{id}`).answer as object))
      backEnd.post(`${merchants}/:id/sessions`, session)
    }
    backEnd.post('/me/payment-service/hosted-tokenization-pages', ({ req, json }) =>
      json(hostedPage(new URL(req.url).origin)),
    )
    backEnd.post('/me/payment-service/merchants/:id/sessions', session)
    for (const own of ['/me/payment-service/payment-methods', '/appToMppa/me/payment-service/payment-methods'])
      methods(backEnd, own)
    backEnd.get('/me/payment-service/payments', ({ req, json, var: { member } }) => {
      const { origin } = new URL(req.url)
      const wanted = req.query('transactionId')
      const found = [...payments.values()].filter((one) => one.member === member && one.transactionId === wanted)
      return json(found.map((one) => shown(one, origin)))
    })
    backEnd.get('/me/payment-service/payments/:id', ({ req, json, var: { member } }) => {
      const payment = payments.get(req.param('id'))
      if (payment?.member !== member) throw notFound()
      return json(shown(payment, new URL(req.url).origin))
    })
    backEnd.post('/me/payment-service/payments', async ({ req, json, var: { member } }) => {
      const { transactionId, transactionName } = await req.json()
      if (!transactionId) throw invalid('Es fehlt, was bezahlt wird.')
      const { id } = openPayment(store, member, transactionId, transactionName)
      return json(null, 201, { location: `/me/payment-service/payments/${id}` })
    })
    backEnd.post('/me/payment-service/payments/:id/charge', async ({ req, body, var: { member } }) => {
      const payment = payments.get(req.param('id'))
      if (payment?.member !== member) throw notFound()
      const charge = await req.json()
      const method = usable(store, member, charge)
      if (!['NEW', 'DECLINED'].includes(payment.status)) throw invalid('Diese Zahlung läuft schon.')
      const wanted = due.get(payment.transactionId)?.amount ?? charge.amount
      if (!(charge.amount > 0) || charge.amount !== wanted) throw invalid('Der Betrag stimmt nicht.')
      const { paymentMethodId, merchantId, amount, currency } = charge
      Object.assign(payment, { paymentMethodId, merchantId, amount, currency })
      decide(store, payment, method)
      return body(null, 204)
    })
  }

  others.get('/bank/:id', ({ req, html }) => {
    const id = req.param('id')
    return html(bankPage(newCards.has(id) ? { id } : payments.get(id)))
  })
  others.post('/bank/:id/:answer{yes|no}', ({ req, html }) => {
    const id = req.param('id')
    const owner = newCards.get(id)
    if (owner) {
      newCards.delete(id)
      const kept = methodsOf(store, owner)
      const status = 'ACTIVE'
      kept.all =
        req.param('answer') === 'no'
          ? kept.all.filter((one) => one.id !== id)
          : kept.all.map((one) => (one.id === id ? { ...one, status } : one))
    }
    const payment = payments.get(id)
    if (payment?.declineReason !== 'THREE_D_SECURE') return html(bankPage(undefined))
    if (req.param('answer') === 'no') turn(payment, 'DECLINED', 'AUTHENTICATION_FAILURE')
    else {
      turn(payment, payment.type === 'CHARGE' ? 'CHARGING' : 'PENDING')
      later(1, () => succeed(store, payment))
    }
    return html(bankPage(undefined))
  })
}
