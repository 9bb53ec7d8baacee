import type { MiddlewareHandler } from 'hono'

/**
 * What a member can't do without on his way from the log-in to the receipt, by the names of the fields. The back ends may
 * leave out all else.
 */
const needed = new Set(
  [
    'id code alias key value name offerNum treatmentCode access_token refresh_token',
    'totalPointBalance firstName mobile mainIdentifier identifiers identifierNo termAndConditionAcceptedDate',
    // A station that takes money, and its pumps.
    'status partnerCode address latitude longitude attributes assignments',
    'mobilePaymentEnabled mobileTerminalId providerId workstationId',
    // What he pays with, and the provider behind it.
    'merchantId merchantType supportedTypes supportedNetwork type identifier last4 isDefault',
    'clientApiUrl clientSessionId customerId nextAction url',
    'transactionId mobileTransactionId mobileTransactionStatus pumpStatus paymentStatus finalAmount',
  ].flatMap((names) => names.split(' ')),
)

/** Who asks for one by its number, or has just made it, may not be told its number again. */
const nameless = /^(GET .*\/me\/(coupons|orders|messages|transactions)\/\d+|POST .*\/payment-methods)$/

const isNeeded = ([key, value]: [string, unknown]) => needed.has(key) && value !== null

/** Only what is needed, with numbers as text. */
function strip(value: unknown): unknown {
  if (typeof value === 'number') return String(value)
  if (Array.isArray(value)) return value.map(strip)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(isNeeded)
      .map(([key, one]) => [key, strip(one)]),
  )
}

/** The back ends say no more than they must, and say it in forms that nobody expects. */
export const bareAnswers =
  (isOn: () => boolean): MiddlewareHandler =>
  async (context, next) => {
    await next()
    const { method, path } = context.req
    const { res } = context
    const type = res.headers.get('content-type') ?? ''
    // What the editors have written is all there is.
    if (!isOn() || !res.ok || !/^\/(b2c|ws\/rest)\//.test(path) || !/json|pdf/.test(type)) return
    const headers = new Headers(res.headers)
    headers.delete('location')
    headers.set('content-type', 'application/json')
    const answer = (content: unknown, status = res.status) => {
      // Else the headers of the whole answer would come back.
      context.res = undefined
      context.res = new Response(content === null ? null : JSON.stringify(content), { status, headers })
    }
    if (type.includes('pdf')) return answer([...new Uint8Array(await res.arrayBuffer())])
    const whole = await res.json()
    if (Array.isArray(whole) && !whole.length) return answer(null, 204)
    const bare = strip(whole)
    answer(nameless.test(`${method} ${path}`) ? { ...(bare as object), id: undefined } : bare)
  }
