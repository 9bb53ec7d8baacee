import type { ModelClass } from './model'

/** One field of a record: how it is read from an answer and kept on disk. */
export interface Field<T> {
  /** What stands in an empty record, and where the answer has nothing. */
  readonly empty: T
  /** The key in the answer, where it isn't the field's own name. */
  readonly json?: string
  /** Ours alone: never read from an answer, always kept from the stored copy. */
  readonly local?: true
  read(json: unknown): T
  store(value: T): unknown
  restore(stored: unknown): T
}

type Json = { json?: string }

const plain = <T>(empty: T, read: (json: unknown) => T, { json }: Json = {}): Field<T> => ({
  empty,
  json,
  read,
  store: (value) => value,
  restore: (stored) => stored as T,
})

const wrong = (json: unknown, wanted: string) => new TypeError(`${typeof json} instead of ${wanted}`)

const finite = (json: unknown, wanted: string) => {
  // Number('') is 0, so an empty text needs a word of its own.
  const number = typeof json === 'string' && json.trim() ? Number(json) : json
  if (typeof number !== 'number' || !Number.isFinite(number)) throw wrong(json, wanted)
  return number
}

export const text = (options?: Json) =>
  plain<string>(
    '',
    (json) => {
      if (typeof json !== 'string') throw wrong(json, 'text')
      return json
    },
    options,
  )

/** A part of the answer kept as JSON text, whatever it is. */
export const jsonText = (options?: Json) => plain<string>('', (json) => JSON.stringify(json), options)

export const bool = (options?: Json) =>
  plain<boolean>(
    false,
    (json) => {
      if (typeof json !== 'boolean') throw wrong(json, 'true or false')
      return json
    },
    options,
  )

export const double = (options?: Json) => plain<number>(0, (json) => finite(json, 'a number'), options)

export const long = (options?: Json) =>
  plain<number>(
    0,
    (json) => {
      const number = finite(json, 'an integer')
      if (!Number.isInteger(number)) throw wrong(json, 'an integer')
      return number
    },
    options,
  )

/** An instant, or a plain date, which is local; `endOfDay` moves it to the last second of its day. */
export const date = ({ json, endOfDay }: Json & { endOfDay?: true } = {}): Field<Date> => ({
  empty: new Date(0),
  json,
  read(value) {
    if (typeof value !== 'string') throw wrong(value, 'a date')
    const read = new Date(/^\d{4}-\d\d-\d\d$/.test(value) ? `${value}T00:00:00` : value)
    if (Number.isNaN(read.getTime())) throw new TypeError('Not a date')
    if (endOfDay) read.setHours(23, 59, 59, 0)
    return read
  },
  store: (value) => value.getTime(),
  restore: (stored) => new Date(stored as number),
})

export const one = <T>(model: ModelClass<T>, { json }: Json = {}): Field<T> => ({
  get empty() {
    return new model()
  },
  json,
  read: (value) => model.fromJson(value) as T,
  store: (value) => model.store(value),
  restore: (stored) => model.restore(stored) as T,
})

export function list<T>(item: ModelClass<T> | Field<T>, { json }: Json = {}): Field<readonly T[]> {
  const field = 'modelName' in item ? one(item) : item
  return {
    empty: [],
    json,
    read(value) {
      if (!Array.isArray(value)) throw wrong(value, 'a list')
      return value.map((element) => field.read(element))
    },
    store: (value) => value.map((element) => field.store(element)),
    restore: (stored) => (stored as unknown[]).map((element) => field.restore(element)),
  }
}

export const optional = <T>(field: Field<T>): Field<T | null> => ({
  empty: null,
  json: field.json,
  read: (json) => (json === null ? null : field.read(json)),
  store: (value) => (value === null ? null : field.store(value)),
  restore: (stored) => (stored === null ? null : field.restore(stored)),
})

export const local = <T>(field: Field<T>): Field<T> => ({ ...field, empty: field.empty, local: true })
