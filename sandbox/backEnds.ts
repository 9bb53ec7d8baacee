import { type Context, Hono, type MiddlewareHandler } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { Settings } from '../src/app/settings.ts'
import type { Member, Store } from './store.ts'

interface Known {
  Variables: { member: Member }
}
export type BackEnd = Hono<Known>
export type MemberContext = Context<Known>

/** What a feature's file gets: the back ends that it answers for, and their common store. */
export interface Sandbox {
  platform: BackEnd
  cms: BackEnd
  gateway: BackEnd
  /** Web sites of partners, which the app opens in its browser. */
  partners: Hono
  /** Services of others, each at the root of its own address: `plugin.ts` names their paths. */
  others: Hono
  store: Store
}
export type Feature = (sandbox: Sandbox) => void

/** An error in the form in which the back ends tell it. */
export class Refusal extends Error {
  readonly status: ContentfulStatusCode
  readonly error: string
  /** Further keys of the answer. */
  readonly details: object

  constructor(status: ContentfulStatusCode, error: string, message = '', details = {}) {
    super(message)
    this.status = status
    this.error = error
    this.details = details
  }
}
export const invalid = (message: string, details = {}) => new Refusal(400, 'VALIDATION_ERROR', message, details)
/** Refuses one text, by its place in what was sent. */
export const misfit = (path: string, code: string, message: string) =>
  invalid('Bitte prüfe deine Angaben.', { violations: [{ code, path, message }] })
export const empty = (path: string) => misfit(path, 'CONSTRAINT_NOT_BLANK', 'darf nicht leer sein')
export const notFound = () => new Refusal(404, 'NOT_FOUND', 'Das gibt es nicht mehr.')

export function createBackEnds(store: Store, settings: Settings): Sandbox {
  const program: MiddlewareHandler = async (context, next) => {
    const { req } = context
    const isForm = req.header('content-type')?.startsWith('application/x-www-form-urlencoded')
    const code = isForm ? (await req.parseBody()).program_code : req.header('X-VYR-Program-Code')
    if (code !== 'DE_RUVO_EXTRAS' || !req.header('X-VYR-Channel')) throw invalid('No programme')
    await next()
  }
  const keys = Object.entries(settings.gateway.apiKeys)
  const apiKey: MiddlewareHandler = async (context, next) => {
    const path = context.req.path.slice('/ws/rest'.length)
    const key = keys.find(([start]) => path.startsWith(start))?.[1]
    if (context.req.header('x-api-key') !== key) throw new Refusal(403, 'FORBIDDEN', 'Wrong API key')
    await next()
  }
  const cmsKey: MiddlewareHandler = async (context, next) => {
    if (context.req.header('Authorization') !== settings.cms.apiKey) throw new Refusal(403, 'FORBIDDEN', 'Wrong key')
    await next()
  }
  const member: MiddlewareHandler = async (context, next) => {
    const token = context.req.header('Authorization')?.replace('Bearer ', '')
    const found = token && store.memberOf(token)
    if (!found) throw new Refusal(401, token ? 'TOKEN_EXPIRED' : 'UNAUTHORIZED')
    context.set('member', found)
    await next()
  }

  const platform: BackEnd = new Hono()
  const gateway: BackEnd = new Hono()
  const cms: BackEnd = new Hono()
  platform.use(program)
  platform.use('/me/*', member)
  platform.use('/iamToken/*', member)
  platform.use('/customer-transactions/*', member)
  gateway.use(program, apiKey)
  gateway.use('/me/*', member)
  gateway.use('/iamToken/*', member)
  gateway.use('/customer-transactions/*', member)
  gateway.use('/appToMppa/me/*', member)
  gateway.use('/app-zurize/*', member)
  gateway.use('/iamKey/changepassword', member)
  cms.use((context, next) => (context.req.path.startsWith('/ccms-api/attachments/') ? next() : cmsKey(context, next)))
  return { platform, cms, gateway, partners: new Hono(), others: new Hono(), store }
}
