import { compareNames } from './byName'
import type { Field } from './fields'
import { type ModelClass, recordId } from './model'

interface DatabaseFilterGroup {
  type: 'and' | 'or' | 'xor' | 'not'
  filters: readonly DatabaseFilter[]
}

export interface DatabasePropertyFilter {
  type:
    | 'equalTo'
    | 'greaterThan'
    | 'lessThan'
    | 'between'
    | 'startsWith'
    | 'endsWith'
    | 'contains'
    | 'matches'
    | 'isNull'
    | 'isNotNull'
    | 'elementIsNull'
    | 'elementIsNotNull'
    | 'listLength'
  property: string
  value?: unknown
  upper?: unknown
  /** Whether the value, or the lower bound, belongs to it: it does unless this is false. */
  include?: boolean
  /** Whether the upper bound belongs to it: it does only when this is true. */
  includeUpper?: boolean
}

/** Holds when the inner record, or one of the list's, passes the filter. */
interface DatabaseEmbeddedPropertyFilter {
  type: 'embedded'
  property: string
  filter: DatabaseFilter
}

export type DatabaseFilter = DatabaseFilterGroup | DatabasePropertyFilter | DatabaseEmbeddedPropertyFilter

/** What to find, as data: sources add their conditions to each other's, and the log can say what was asked. */
export interface DatabaseQuery<T = never> {
  description?: string
  filter?: DatabaseFilter
  /** For what a filter can't say. */
  where?(item: T): boolean
  sort?: readonly (readonly [string, 'asc' | 'desc'])[]
  offset?: number
  limit?: number
}

export const and = (...filters: DatabaseFilter[]): DatabaseFilterGroup => ({ type: 'and', filters })
export const or = (...filters: DatabaseFilter[]): DatabaseFilterGroup => ({ type: 'or', filters })
export const not = (filter: DatabaseFilter): DatabaseFilterGroup => ({ type: 'not', filters: [filter] })
export const equalTo = (property: string, value: unknown): DatabaseFilter => ({ type: 'equalTo', property, value })
export const isNull = (property: string): DatabaseFilter => ({ type: 'isNull', property })
export const embedded = (property: string, filter: DatabaseFilter): DatabaseFilter => ({
  type: 'embedded',
  property,
  filter,
})
/** Nothing passes an empty list. */
export const anyOf = (property: string, values: readonly unknown[]) =>
  or(...values.map((value) => equalTo(property, value)))
export const isNullOrGreaterThan = (property: string, value: unknown) =>
  or(isNull(property), { type: 'greaterThan', property, value })
export const isNullOrLessThan = (property: string, value: unknown) =>
  or(isNull(property), { type: 'lessThan', property, value })

export const activeStatusQuery: DatabaseQuery = { filter: equalTo('status', 'A') }
export const openStatusQuery: DatabaseQuery = { filter: equalTo('status', 'O') }
export const activeCodeQuery: DatabaseQuery = { filter: equalTo('status', 'ACTIVE') }
export function activeNowQuery(): DatabaseQuery {
  const now = new Date()
  return {
    filter: and(equalTo('status', 'A'), isNullOrLessThan('startDate', now), isNullOrGreaterThan('endDate', now)),
  }
}

/** In the order in which the editors want things to be seen. */
export const advertisedFirst = [
  ['advertProbability', 'asc'],
  ['name', 'asc'],
] as const

const given = <V>(value: V | undefined | null | ''): value is V => value !== undefined && value !== null && value !== ''

/** All conditions hold together; the narrowest page counts. */
export function combine<T>(...queries: readonly (DatabaseQuery<T> | null | undefined)[]): DatabaseQuery<T> {
  const all = queries.filter(given)
  const filters = all.map(({ filter }) => filter).filter(given)
  const wheres = all.map(({ where }) => where).filter(given)
  const sort = all.flatMap(({ sort = [] }) => sort)
  const offsets = all.map(({ offset }) => offset).filter(given)
  const limits = all.map(({ limit }) => limit).filter(given)
  return {
    ...(filters.length && { filter: and(...filters) }),
    ...(wheres.length && {
      where: (item: T) => wheres.every((where) => where(item)),
      description: all
        .filter(({ where }) => where)
        .map(({ description }) => description)
        .filter(given)
        .join(' AND '),
    }),
    ...(sort.length && { sort }),
    ...(offsets.length && { offset: Math.max(...offsets) }),
    ...(limits.length && { limit: Math.min(...limits) }),
  }
}

type Test = (item: unknown) => boolean
type Get = (item: unknown) => unknown

/** The items that the query asks for, in its order. */
export function evaluate<T>(model: ModelClass<T>, items: readonly T[], query: DatabaseQuery<T> = {}): readonly T[] {
  const { filter, where, sort = [], offset = 0, limit = Number.POSITIVE_INFINITY } = query
  let found = filter ? items.filter(testOf(model, filter)) : items
  if (where) found = found.filter(where)
  if (sort.length) found = found.toSorted(orderOf(model, sort))
  return offset > 0 || limit < found.length ? found.slice(offset, offset + limit) : found
}

function getter(model: ModelClass | undefined, property: string): Get {
  if (model?.stored && property === 'id' && !('id' in model.fields)) return (item) => recordId(model, item)
  if (model && !(property in model.fields))
    throw new Error(`Unknown field "${property}" of ${model.modelName} in a query.`)
  return (item) => (item as Record<string, unknown>)[property]
}

type Order = (a: unknown, b: unknown) => number

/** Missing values come first, unless the field says that they come last. */
function orderOf(model: ModelClass, [first, ...others]: NonNullable<DatabaseQuery['sort']>): Order {
  if (!first) return () => 0
  const [property, direction] = first
  // A call for each comparison would take as long as the comparison.
  const get = property in model.fields ? undefined : getter(model, property)
  const then = others.length ? orderOf(model, others) : undefined
  const sign = direction === 'asc' ? 1 : -1
  const missing = (model.fields[property] as Field<unknown> | undefined)?.sortLast ? sign : -sign
  return (a, b) => {
    const x = (get ? get(a) : (a as Record<string, unknown>)[property]) as number | string | null
    const y = (get ? get(b) : (b as Record<string, unknown>)[property]) as number | string | null
    if (x === null || y === null) {
      if (x !== y) return x === null ? missing : -missing
    } else {
      const order = typeof x === 'string' ? compareNames(x, y as string) : x - (y as number)
      if (order) return order * sign
    }
    return then ? then(a, b) : 0
  }
}

const compare = (a: unknown, b: unknown) => ((a as number) < (b as number) ? -1 : (a as number) > (b as number) ? 1 : 0)

const comparable = (value: unknown) => (value instanceof Date ? value.getTime() : value)

function testOf(model: ModelClass | undefined, filter: DatabaseFilter): Test {
  switch (filter.type) {
    case 'and':
    case 'or':
    case 'xor':
    case 'not': {
      const tests = filter.filters.map((inner) => testOf(model, inner))
      if (filter.type === 'and') return (item) => tests.every((test) => test(item))
      if (filter.type === 'or') return (item) => tests.some((test) => test(item))
      if (filter.type === 'not') return (item) => !tests[0]!(item)
      return (item) => tests.filter((test) => test(item)).length % 2 === 1
    }
    case 'embedded': {
      const get = getter(model, filter.property)
      const test = testOf(model?.fields[filter.property]?.model?.(), filter.filter)
      return (item) => [get(item)].flat().some((inner) => inner !== null && test(inner))
    }
    default: {
      const get = getter(model, filter.property)
      const { type, value } = filter
      // What most queries ask.
      if (type === 'equalTo' && typeof value === 'string') return (item) => isOrHas(get(item), value)
      const test = valueTest(filter)
      return (item) => test(get(item))
    }
  }
}

const isOrHas = (item: unknown, value: string) => item === value || (Array.isArray(item) && item.includes(value))

/** A list passes when one of its elements does. */
function valueTest({ type, value, upper, include = true, includeUpper = false }: DatabasePropertyFilter): Test {
  const [lower, top] = [comparable(value ?? null), comparable(upper ?? null)]
  const any =
    (test: Test): Test =>
    (item) =>
      Array.isArray(item) ? item.some(test) : test(item)
  const known = (test: Test) => any((item) => item !== null && test(item))
  const inText = (test: (text: string) => boolean) => known((item) => typeof item === 'string' && test(item))
  const above: Test = (item) => lower === null || compare(comparable(item), lower) > (include ? -1 : 0)
  const below = (bound: unknown, included: boolean): Test => {
    return (item) => bound === null || compare(comparable(item), bound) < (included ? 1 : 0)
  }
  switch (type) {
    case 'equalTo':
      // Sums of money differ in their last binary digits.
      if (typeof lower === 'number' && !Number.isInteger(lower))
        return known((item) => Math.abs((item as number) - lower) < 1e-5)
      return any((item) => comparable(item) === lower)
    case 'greaterThan':
      return known(above)
    case 'lessThan':
      return known(below(lower, include))
    case 'between': {
      const under = below(top, includeUpper)
      return known((item) => above(item) && under(item))
    }
    case 'startsWith':
      return inText((text) => text.startsWith(String(value)))
    case 'endsWith':
      return inText((text) => text.endsWith(String(value)))
    case 'contains':
      return inText((text) => text.includes(String(value)))
    case 'matches': {
      const pattern = String(value).replace(/[.+^${}()|[\]\\]/g, '\\$&')
      const whole = new RegExp(`^${pattern.replaceAll('*', '.*').replaceAll('?', '.')}$`, 's')
      return inText((text) => whole.test(text))
    }
    case 'isNull':
      return (item) => item === null
    case 'isNotNull':
      return (item) => item !== null
    case 'elementIsNull':
      return (item) => Array.isArray(item) && item.includes(null)
    case 'elementIsNotNull':
      return (item) => Array.isArray(item) && item.some((element) => element !== null)
    case 'listLength': {
      const under = below(top, includeUpper)
      return (item) => Array.isArray(item) && above(item.length) && under(item.length)
    }
  }
}

const shown = (value: unknown) => (value instanceof Date ? value.toISOString() : String(value ?? null))

function filterText(filter: DatabaseFilter): string {
  if ('filters' in filter && filter.type === 'not') return `NOT(${filter.filters.map(filterText).join()})`
  if ('filters' in filter)
    return filter.filters.map((inner) => `(${filterText(inner)})`).join(` ${filter.type.toUpperCase()} `)
  const { property } = filter
  if ('filter' in filter) return `${property}.(${filterText(filter.filter)})`
  const value = shown(filter.value)
  const equal = filter.include === false ? '' : '='
  const range = `between [${value},${shown(filter.upper)}]`
  const texts: Partial<Record<DatabasePropertyFilter['type'], string>> = {
    equalTo: `${property} = ${value}`,
    greaterThan: `${property} >${equal} ${value}`,
    lessThan: `${property} <${equal} ${value}`,
    between: `${property} ${range}`,
    isNull: `${property} = null`,
    isNotNull: `${property} != null`,
    elementIsNull: `${property} contains null`,
    elementIsNotNull: `${property} not contains null`,
    listLength: `${property}.length ${range}`,
  }
  return texts[filter.type] ?? `${property} ${filter.type} ${value}`
}

/** For the log. */
export function queryText({ description, filter, where, sort, offset, limit }: DatabaseQuery) {
  const lines = [
    filter && `Filters: ${filterText(filter)}`,
    where && `InMemoryFilter: ${description ?? ''}`,
    sort && `Sorts: ${sort.map(([property, direction]) => `${property} ${direction}`).join(', ')}`,
    offset !== undefined && `Offset: ${offset}`,
    limit !== undefined && `Limit: ${limit}`,
  ]
  return lines.filter(Boolean).join('\n')
}
