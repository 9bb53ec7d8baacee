import type { MiddlewareHandler } from 'hono'
import { Refusal } from './backEnds.ts'

/** Calls to the platform that only the brand's edition makes, by method and path. */
const brandCalls = [
  /^GET \/locations\/view$/,
  /^POST \/me\/coupons\/[^/]+\/(de)?activate$/,
  /^\w+ \/(appToMppa|app-zurize|iamKey)\//,
]

/** What only the brand's records have, by the calls that answer with them. */
const brandFields: readonly (readonly [RegExp, readonly string[]])[] = [
  [/^\/me$/, ['identifiers', 'lotteryConsent']],
  [/^\/me\/coupons(\/[^/]+)?$/, ['active', 'requiresActivation']],
  [
    /^(\/locations|\/me\/favourite-locations)/,
    ['assignments', 'mobilePaymentEnabled', 'mobileTerminalId', 'providerId', 'workstationId'],
  ],
  [/^(\/me)?\/lotteries(\/[^/]+)?$/, ['consentBased', 'typeName']],
  [/^\/me\/surveys/, ['repeatable']],
  [/^\/me\/(account\/)?transactions/, ['localDate']],
  [/^\/customer-transactions/, ['localDate']],
]

/** A record alone or a list of them; what lies within them is as it was. */
const without = (fields: readonly string[], answer: unknown): unknown => {
  if (Array.isArray(answer)) return answer.map((one) => without(fields, one))
  if (!answer || typeof answer !== 'object') return answer
  return Object.fromEntries(Object.entries(answer).filter(([name]) => !fields.includes(name)))
}

/** The back ends as the platform's own edition finds them: no gateway, and nothing that only the brand has added. */
export const platformOnly =
  (isOn: () => boolean): MiddlewareHandler =>
  async (context, next) => {
    const { method, path } = context.req
    const platformPath = /^\/b2c(\/.*)$/.exec(path)?.[1]
    // The content management is the same, and the partners' pages are no back end.
    if (!isOn() || !/^\/(b2c|ws\/rest)\//.test(path)) return next()
    if (!platformPath || brandCalls.some((call) => call.test(`${method} ${platformPath}`)))
      throw new Refusal(404, 'NOT_FOUND', 'The platform has no such call')
    await next()
    if (!platformPath || !context.res.headers.get('content-type')?.includes('json')) return
    const fields = brandFields.filter(([paths]) => paths.test(platformPath)).flatMap(([, names]) => names)
    if (!fields.length) return
    const answer = without(fields, await context.res.json())
    context.res = new Response(JSON.stringify(answer), context.res)
  }
