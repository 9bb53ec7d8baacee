import { readFileSync } from 'node:fs'
import type { Context } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { type BackEnd, type Feature, notFound, Refusal } from './backEnds.ts'
import { day, hasNothing, type Member, webSite } from './store.ts'

export interface Example {
  /** The path with its query; without it that of the call. */
  call?: string
  answer?: unknown
  /** What differs from the first answer. */
  changes?: object
  answerHeaders?: Record<string, string>
  status?: number
}

/** A call that a back end answers, with one answer or more. */
export interface Call extends Example {
  client: 'platform' | 'gateway' | 'cms' | 'other'
  alsoOn?: 'platform' | 'gateway'
  method: string
  path: string
  member: boolean
  query?: Record<string, string>
  /** The parts of the query, or of the body, that may be missing. */
  optional?: readonly string[]
  status: number
  body?: unknown
  headers?: Record<string, string>
  more?: readonly Example[]
  errors?: readonly { status: ContentfulStatusCode; error: string; when: string }[]
}

/** The day for which the examples are written. */
const writtenFor = Date.parse('2026-12-31')

export const readCalls = (name: 'core' | 'features'): readonly Call[] =>
  JSON.parse(readFileSync(`sandbox/examples/${name}.json`, 'utf8'))

/** What a feature begins with: the example of this reading call, as if it were written today. */
export function exampleOf(path: string): Call {
  const call = readCalls('features').find((one) => one.method === 'GET' && one.path === path)
  if (!call) throw new Error(`No example of ${path}`)
  return JSON.parse(movedToToday(JSON.stringify(call)))
}

/** Answers with an example where no feature has an answer of its own, so it comes last. */
export const examples: Feature = ({ platform, gateway, cms }) => {
  const calls = [...readCalls('core'), ...readCalls('features')]
  for (const [client, backEnd] of Object.entries({ platform, gateway, cms })) {
    const here = calls.filter((call) => call.client === client || call.alsoOn === client)
    serve(backEnd, here)
  }
}

function serve(backEnd: BackEnd, calls: readonly Call[]) {
  backEnd.all('*', async (context, next) => {
    const { method } = context.req
    const { pathname, searchParams, origin } = new URL(context.req.url)
    const path = pathname.replace(/^\/(b2c|ccms-api|ws\/rest)/, '')
    const fitting = calls.filter((call) => call.method === method && fits(call.path, path))
    const examples = fitting.flatMap((call) => [call, ...(call.more ?? [])].map((one) => ({ ...call, ...one })))
    const exact = examples.find((one) => isAsked(one, path, searchParams))
    if (exact) return answer(context, exact, origin)

    // Asked for one by its code, or for what bears a tag, and there is none.
    if (['code', 'key', 'assignedTagCodes'].some((name) => searchParams.has(name))) return context.json([])
    const required = ({ query = {}, optional = [] }: Call) =>
      Object.keys(query).filter((name) => !optional.includes(name))
    const first = fitting.find((call) => required(call).every((name) => searchParams.has(name))) ?? fitting[0]
    if (!first) return next()
    if (first.path.includes('{')) {
      const missing = first.errors?.find(({ status }) => status === 404)
      if (missing) throw new Refusal(missing.status, missing.error)
      if (first.client === 'cms') return next()
    }
    return answer(context, first, origin)
  })
}

const fits = (pattern: string, path: string) =>
  new RegExp(`^${pattern.replace(/\{path\}/, '.+').replace(/\{\w+\}/g, '[^/]+')}$`).test(path)

function isAsked(call: Call, path: string, query: URLSearchParams) {
  const example = new URL(call.call ?? call.path, 'http://sandbox')
  return (
    decodeURIComponent(example.pathname) === decodeURIComponent(path) &&
    [...example.searchParams].every(
      ([name, value]) => query.get(name) === value || (!query.has(name) && call.optional?.includes(name)),
    ) &&
    // A code more than the example has asks for something else.
    ['code', 'key', 'firstLetters', 'assignedTagCodes'].every(
      (name) => query.has(name) === example.searchParams.has(name),
    )
  )
}

function answer(context: Context, { status, answer: example, answerHeaders }: Call, origin: string) {
  if (status === 204) return context.body(null, 204)
  // Pictures and documents come from the features.
  if (example === undefined) throw notFound()
  const { member } = context.var as { member?: Member }
  if (member && hasNothing(member) && Array.isArray(example)) return context.json([])
  const text = JSON.stringify(example).replaceAll('{origin}', origin).replaceAll('{web}', webSite)
  return context.json(JSON.parse(movedToToday(text)), status as ContentfulStatusCode, answerHeaders)
}

/** Keeps the distance of each date from today, so that the examples never grow old. */
function movedToToday(text: string) {
  const passed = Date.parse(day(0)) - writtenFor
  return text.replace(/(?<=")\d{4}-\d\d-\d\d(?=["T])/g, (date) =>
    new Date(Date.parse(date) + passed).toISOString().slice(0, 10),
  )
}
