import type { Route, Sheet } from './route'

/** What a link carries: the last part of its path, and its query. */
export interface LinkParts {
  last: string
  query: URLSearchParams
}

export interface Target {
  opens: Route<never> | Sheet<never, unknown>
  args?: unknown
  /** Hears what the page closes with. */
  answered?: (answer: unknown) => unknown
}

export interface Link {
  path: RegExp
  /** Without it the link only tells the app something. */
  opens?: Target['opens']
  heard?: () => unknown
  /** member: a guest logs in first. guest: a member has no use for it. */
  for?: 'member' | 'guest'
  /** Without them the link opens nothing. */
  args?: (parts: LinkParts) => unknown
}

type Answer<T> = T | null | Promise<T | null>

/** A path such as "/orders/*", and what it opens; `args` answers null where the link lacks something. */
export const link = <A>({
  path,
  ...rest
}: { path: string; opens: Route<A, unknown> | Sheet<A, unknown>; for?: Link['for'] } & (undefined extends A
  ? { args?: (parts: LinkParts) => Answer<A> }
  : { args: (parts: LinkParts) => Answer<A> })): Link => ({
  ...rest,
  path: pattern(path),
})

/** A link that opens nothing, such as the one back from a bank's page. */
export const message = (path: string, heard: () => unknown): Link => ({ path: pattern(path), heard })

const pattern = (path: string) => new RegExp(`^${path.replace('*', '[^/]+')}$`)

/** The last part of the path as a text. */
export const text =
  <K extends string>(name: K) =>
  ({ last }: LinkParts) =>
    ({ [name]: last }) as Record<K, string>

/** The last part of the path as a whole number; no target for anything else. */
export const number =
  <K extends string>(name: K) =>
  ({ last }: LinkParts) => {
    const value = wholeNumber(last)
    return value === undefined ? null : ({ [name]: value } as Record<K, number>)
  }

export const wholeNumber = (text: string | null) =>
  text && /^[+-]?\d+$/.test(text) && Number.isSafeInteger(Number(text)) ? Number(text) : undefined

/** A route that links open in another place: a tab of the main menu, or the brand's own page. */
export interface Redirect {
  from: Route<never>
  to: Route<never>
  args?: unknown
  /** In place of all that is open. */
  alone: boolean
}

export const redirect = <A>(from: Route<never>, to: Route<A, unknown>, args?: A): Redirect => ({
  from,
  to,
  args,
  alone: args !== undefined,
})
