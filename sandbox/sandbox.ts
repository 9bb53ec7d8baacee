import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { Hono } from 'hono'
import { auctions } from './auctions.ts'
import { authorization } from './authorization.ts'
import { createBackEnds, type Feature, Refusal } from './backEnds.ts'
import { bareAnswers } from './bare.ts'
import { benefits } from './benefits.ts'
import { cardProvider } from './cardProvider.ts'
import { cms } from './cms.ts'
import { coupons } from './coupons.ts'
import { customer } from './customer.ts'
import { createDesk } from './desk.ts'
import { examples } from './examples.ts'
import { friends } from './friends.ts'
import { googlePay } from './googlePay.ts'
import { lotteries } from './lotteries.ts'
import { map } from './map.ts'
import { messages } from './messages.ts'
import { offers } from './offers.ts'
import { orders } from './orders.ts'
import { createOutside } from './outside.ts'
import { payments } from './payments.ts'
import { pictures, publicPicture } from './pictures.ts'
import { platformAccounts } from './platformAccounts.ts'
import { platformOnly } from './platformOnly.ts'
import { points } from './points.ts'
import { reference } from './reference.ts'
import { refueling } from './refueling.ts'
import { registration } from './registration.ts'
import { rewards } from './rewards.ts'
import { securityQuestions } from './securityQuestions.ts'
import { readSettings } from './settings.ts'
import { locations } from './stations.ts'
import { Store } from './store.ts'
import { surveys } from './surveys.ts'
import { trackers } from './trackers.ts'
import { transactions } from './transactions.ts'

const features: readonly Feature[] = [
  auctions,
  authorization,
  benefits,
  cardProvider,
  cms,
  coupons,
  customer,
  friends,
  locations,
  googlePay,
  lotteries,
  map,
  messages,
  offers,
  orders,
  payments,
  platformAccounts,
  points,
  reference,
  refueling,
  registration,
  rewards,
  securityQuestions,
  surveys,
  trackers,
  transactions,
  pictures,
  examples,
]

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** Ends the connection within the answer; `unanswered`: before it. Then a browser sends the call again by itself. */
async function cutOff({ incoming, outgoing }: HttpBindings, unanswered = false) {
  if (!unanswered) {
    outgoing.writeHead(200, { 'Content-Length': 2 })
    await new Promise((resolve) => outgoing.write(' ', resolve))
  }
  incoming.socket.destroy()
  return RESPONSE_ALREADY_SENT
}

/** The three back ends at the paths where the app expects them, and the desk. */
export function createSandbox(store = new Store()) {
  const settings = readSettings()
  const backEnds = createBackEnds(store, settings)
  for (const feature of features) feature(backEnds)
  backEnds.cms.all('*', () => {
    throw new Refusal(404, 'Specified item does not exist!', 'Nothing is published there.')
  })

  const calls = new Hono<{ Bindings: HttpBindings }>()
  calls.use(async (context, next) => {
    const { req, env } = context
    if (store.network === 'slow') await pause(3000)
    if (store.network === 'maintenance')
      throw new Refusal(503, 'SERVICE_UNAVAILABLE', 'Wir warten gerade unsere Server.')
    if (store.suffers('fail-next-call', req.url)) throw new Refusal(500, 'INTERNAL_SERVER_ERROR')
    if (store.suffers('hang-next-call', req.url))
      await new Promise((resolve) => req.raw.signal.addEventListener('abort', resolve))
    if (req.method === 'GET') return next()
    if (store.suffers('late-next-call', req.url)) {
      const { method, headers } = req.raw
      const body = await req.raw.text()
      const again = new Request(req.url, { method, headers, ...(body && { body }) })
      setTimeout(() => app.fetch(again, env), 5000).unref()
      return new Response('Gateway Time-out', { status: 504 })
    }
    await next()
    if (store.suffers('lose-next-answer', req.url)) context.res = await cutOff(env)
    if (store.suffers('repeat-next-call', req.url)) context.res = await cutOff(env, true)
  })
  calls.use(bareAnswers(() => store.isBare))
  calls.use(platformOnly(() => (store.edition ?? settings.edition) === 'platform'))
  calls.route('/b2c', backEnds.platform)
  calls.route('/ccms-api', backEnds.cms)
  calls.route('/ws/rest', backEnds.gateway)
  calls.route('/partners', backEnds.partners)

  const app = new Hono()
  app.route('/desk', createDesk(store))
  app.get('/pictures/*', publicPicture)
  app.route('/outside', createOutside(store))
  app.route('/', backEnds.others)
  app.route('/', calls)
  app.notFound(({ json }) => json({ error: 'NOT_FOUND', message: 'No such call' }, 404))
  app.onError((error, { json }) => {
    if (error instanceof Refusal)
      return json({ error: error.error, message: error.message, ...error.details }, error.status)
    console.error(error)
    return json({ error: 'INTERNAL_SERVER_ERROR', message: error.message }, 500)
  })
  return { app, store }
}
