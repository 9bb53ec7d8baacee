import type { Field } from './fields'

// biome-ignore lint/suspicious/noExplicitAny: a record mixes fields of all types
export type Fields = Record<string, Field<any>>
export type Values<F extends Fields> = { -readonly [K in keyof F]: F[K] extends Field<infer T> ? T : never }

/** Whose data a collection holds: it is cleared when that changes. */
export type BoundTo = 'member' | 'programme' | 'project' | 'language' | 'device'

export interface Stored {
  /** The fields that make the record's id; 0 for the only record of its collection. */
  id: string | readonly string[] | 0
  boundTo: BoundTo
  /** Taken from the stored copy where a list's answer has nothing. */
  fill?: readonly string[]
}

type Made<I> = new (values?: Record<string, unknown>) => I

export interface ModelClass<T = unknown> {
  new (values?: Record<string, unknown>): T
  readonly modelName: string
  readonly fields: Fields
  readonly stored?: Stored
  /** Makes the class that was asked, with its getters. */
  fromJson<I>(this: Made<I>, json: unknown): I
  store(record: unknown): Record<string, unknown>
  restore<I>(this: Made<I>, stored: unknown): I
}

/** A record, declared once: reading, keeping and comparing follow from its fields. */
export function defineModel<const F extends Fields>(
  name: string,
  fields: F,
  stored?: Stored & { id: keyof F | readonly (keyof F)[] | 0; fill?: readonly (keyof F)[] },
): ModelClass<Values<F>> {
  const entries = Object.entries(fields)

  class Model {
    static readonly modelName = name
    static readonly fields = fields
    static readonly stored = stored;
    [key: string]: unknown

    constructor(values: Record<string, unknown> = {}) {
      for (const [key, field] of entries) {
        const value = values[key]
        this[key] = value === undefined ? field.empty : value
      }
    }

    static fromJson(json: unknown) {
      if (typeof json !== 'object' || json === null) throw new TypeError(`No ${name}`)
      const answer = json as Record<string, unknown>
      const values: Record<string, unknown> = {}
      for (const [key, field] of entries) {
        const value = field.local ? undefined : valueAt(answer, field.json ?? key)
        if (value === undefined || value === null) continue
        try {
          values[key] = field.read(value)
        } catch (cause) {
          throw new TypeError(`${name}.${key} can't be read`, { cause })
        }
      }
      return new this(values)
    }

    static store(record: Record<string, unknown>) {
      return Object.fromEntries(entries.map(([key, field]) => [key, field.store(record[key])]))
    }

    static restore(kept: Record<string, unknown>) {
      const values: Record<string, unknown> = {}
      for (const [key, field] of entries) if (kept[key] !== undefined) values[key] = field.restore(kept[key])
      return new this(values)
    }
  }
  return Model as unknown as ModelClass<Values<F>>
}

/** What lies under a key; a dot leads into an object. */
const valueAt = (answer: unknown, path: string) =>
  path.split('.').reduce<unknown>((value, key) => (value as Record<string, unknown> | null | undefined)?.[key], answer)

/** 32-bit FNV-1a over the text's UTF-8 bytes: the id of records that a text names. */
export function stringHash(text: string) {
  let hash = 0x811c9dc5
  for (const byte of new TextEncoder().encode(text)) hash = Math.imul(hash ^ byte, 0x01000193)
  return hash >>> 0
}

export function recordId(model: ModelClass, record: unknown): number {
  const id = model.stored?.id
  if (id === undefined) throw new Error(`${model.modelName} isn't stored`)
  if (id === 0) return 0
  const values = [id].flat().map((key) => (record as Record<string, unknown>)[key])
  return values.length === 1 && typeof values[0] === 'number' ? values[0] : stringHash(values.join('-'))
}

/** Equality by value, as deep as records go. */
export function same(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false
  if (a instanceof Date) return b instanceof Date && a.getTime() === b.getTime()
  const left = Object.entries(a)
  return (
    left.length === Object.keys(b).length && left.every(([key, value]) => same(value, (b as typeof a)[key as never]))
  )
}
