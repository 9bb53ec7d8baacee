import type { Field } from './fields'

// biome-ignore lint/suspicious/noExplicitAny: a record mixes fields of all types
export type Fields = Record<string, Field<any>>
export type Values<F extends Fields> = { -readonly [K in keyof F]: F[K] extends Field<infer T> ? T : never }

/** What a collection depends on: it is cleared when that changes. The member's also go with the programme. */
export type BoundTo = 'member' | 'programme' | 'project' | 'language'

export interface Stored<Key extends string = string, Record = never> {
  /** The fields that make the record's id; 0 for the only record of its collection. */
  id: Key | readonly Key[] | 0
  boundTo: BoundTo | readonly BoundTo[]
  /** Emptied when the member changes, while the record stays. */
  ofMember?: readonly Key[]
  /** What a guest has chosen stays when he logs in. */
  ofGuest?: true
  /** Taken from the stored copy where a list's answer has nothing. */
  keep?: readonly Key[]
  /** Inner records of which the same holds, field by field. */
  keepWithin?: readonly Key[]
  /** Taken from the stored copy whatever a list's answer has; `detailsLoaded` always is. */
  keepAlways?: readonly Key[]
  /** What becomes of fields that have a say in both copies, even when a record is saved alone. */
  join?: (record: Record, stored: Record) => object
}

type Made<I> = new (values?: Record<string, unknown>) => I

export interface ModelClass<T = unknown> {
  /** null: whoever reads it from the disk sets all fields. */
  new (values?: Record<string, unknown> | null): T
  readonly modelName: string
  readonly fields: Fields
  readonly stored?: Stored
  /** Makes the class that was asked, with its getters. */
  fromJson<I>(this: Made<I>, json: unknown): I
  toJson(record: unknown): unknown
}

/** A record, declared once: reading, keeping, merging and comparing follow from its fields. They are made when first used. */
export function defineModel<const F extends Fields>(
  name: string,
  declare: () => F,
  stored?: Stored<keyof F & string, Values<F>>,
): ModelClass<Values<F>> {
  let declared: ReturnType<typeof readDeclaration> | undefined
  const readDeclaration = () => {
    const fields = declare()
    const entries = Object.entries(fields)
    for (const [key, { compute }] of entries)
      if (compute)
        Object.defineProperty(Model.prototype, key, {
          get() {
            return compute(this as never)
          },
        })
    return {
      fields,
      entries,
      own: entries.filter(([, field]) => !field.compute),
      answered: entries.filter(([, field]) => !field.local),
    }
  }
  const declaration = () => {
    declared ??= readDeclaration()
    return declared
  }

  class Model {
    static readonly modelName = name
    static readonly stored = stored;
    [key: string]: unknown

    static get fields() {
      return declaration().fields
    }

    constructor(values: Record<string, unknown> | null = {}) {
      if (!values) return
      for (const [key, field] of declaration().own) {
        const value = values[key]
        this[key] = value === undefined ? field.empty : value
      }
    }

    static fromJson(json: unknown) {
      const { answered } = declaration()
      const isRecord = !Array.isArray(json) || answered.some(([, field]) => field.json === '.')
      if (typeof json !== 'object' || json === null || !isRecord) throw new TypeError(`No ${name}`)
      return new this(readFields(name, answered, json))
    }

    static toJson(record: Record<string, unknown>) {
      return writeFields(declaration().entries, record)
    }
  }
  return Model as unknown as ModelClass<Values<F>>
}

type Entries = readonly (readonly [string, Fields[string]])[]

const keysOf = (key: string, { json = key }: Fields[string]) => [json].flat()

function valueAt(answer: unknown, path: string) {
  if (path === '.') return answer
  let value = answer as Record<string, unknown> | undefined | null
  for (const key of path.split('.')) value = value?.[key] as typeof value
  return value
}

export function readFields(name: string, entries: Entries, answer: unknown) {
  const values: Record<string, unknown> = {}
  for (const [key, field] of entries) {
    let value: unknown
    for (const path of keysOf(key, field)) value ??= valueAt(answer, path)
    if (value === undefined || value === null) {
      if (field.required) throw new TypeError(`${name}.${key} is missing`)
      values[key] = field.missing
      continue
    }
    try {
      values[key] = field.read(value)
    } catch (cause) {
      // A number without end stands for none.
      if (!field.nullable || !(cause instanceof RangeError))
        throw new TypeError(`${name}.${key} can't be read`, { cause })
      values[key] = field.missing
    }
  }
  for (const [key, { make }] of entries) if (make) values[key] = make(values as never, answer)
  return values
}

export function writeFields(entries: Entries, record: Record<string, unknown>) {
  const answer: Record<string, unknown> = {}
  for (const [key, field] of entries) {
    const value = field.write(record[key])
    const path = keysOf(key, field)[0]!
    if (path === '.') return value
    const names = path.split('.')
    const last = names.pop()!
    let inner = answer
    for (const name of names) {
      inner[name] ??= {}
      inner = inner[name] as typeof answer
    }
    inner[last] = value
  }
  return answer
}

/** 32-bit FNV-1a over the text's UTF-8 bytes: the id of records that a text names. */
export function stringHash(text: string) {
  let hash = 0x811c9dc5
  for (const byte of new TextEncoder().encode(text)) hash = Math.imul(hash ^ byte, 0x01000193)
  return hash >>> 0
}

/** What names a record within its collection. */
export function recordKey(model: ModelClass, record: unknown) {
  const id = model.stored?.id
  if (id === undefined) throw new Error(`There is no database model registered for the model ${model.modelName}!`)
  if (id === 0) return 0
  const values = [id].flat().map((key) => (record as Record<string, unknown>)[key])
  if (values.length === 1) return values[0] as number | string
  return values.map((value) => (value instanceof Date ? value.toISOString() : (value ?? ''))).join('_')
}

export function recordId(model: ModelClass, record: unknown) {
  const key = recordKey(model, record)
  return typeof key === 'number' ? key : stringHash(key)
}

// Made for a search or by where the member is: not what a record says.
export const isHelper = (key: string) => key.startsWith('helper')

/** Equality by value, as deep as records go; `exact` also compares what is there for searches alone. */
export function same(a: unknown, b: unknown, exact = false): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false
  if (a.constructor !== b.constructor) return false
  if (a instanceof Date) return a.getTime() === (b as Date).getTime()
  if (Array.isArray(a))
    return a.length === (b as unknown[]).length && a.every((item, at) => same(item, (b as unknown[])[at], exact))
  const keys = Object.keys(a)
  if (keys.length !== Object.keys(b).length) return false
  return keys.every((key) => (!exact && isHelper(key)) || same(a[key as never], b[key as never], exact))
}
