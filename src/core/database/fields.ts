import type { Fields, ModelClass } from './model'

/** How a property lies in a stored record. */
export type PropertyType = 'Bool' | 'Long' | 'Double' | 'DateTime' | 'String' | 'Object' | 'StringList' | 'ObjectList'

/** One field of a record: how it is read from an answer and kept on disk. */
export interface Field<T> {
  readonly type: PropertyType
  /** The class of the object, or of the list's elements. */
  readonly model?: () => ModelClass
  readonly nullable?: true
  /** What stands in an empty record, and where the answer has nothing. */
  readonly empty: T
  /** What a missing key of an answer means, where that isn't `empty`. */
  readonly missing?: T
  /** The key in the answer, where it isn't the field's own name: see `Json`. */
  readonly json?: string | readonly string[]
  /** The answer can't be read without it. */
  readonly required?: true
  /** Ours alone: never read from an answer. */
  readonly local?: true
  /** Kept in the record's JSON text, without a property of its own. */
  readonly encrypted?: true
  /** No property of the record: its id holds the value. */
  readonly onlyId?: true
  /** Missing numbers sort after all others. */
  readonly sortLast?: true
  /** Makes the value of an answer's other fields, once they are read. */
  readonly make?: (record: never, answer: unknown) => T
  /** A getter of the record, whose value is stored but never read back. */
  readonly compute?: (record: never) => T
  read(json: unknown): T
  write(value: T): unknown
}

interface Json<T = never> {
  /** A dot leads into an object, of a list the first key with a value counts, "." is the answer itself. */
  json?: string | readonly string[]
  required?: true
  /** In place of the usual "", 0 or false. */
  empty?: T
}

type Read<T> = (json: unknown) => T

const wrong = (json: unknown, wanted: string) => new TypeError(`${typeof json} instead of ${wanted}`)

const plain = <T>(type: PropertyType, empty: T, read: Read<T>, options: Json<T> = {}): Field<T> => ({
  type,
  empty,
  ...options,
  read,
  write: (value) => value,
})

const exactly =
  <T>(wanted: string, empty: T): Read<T> =>
  (json) => {
    if (typeof json !== typeof empty) throw wrong(json, wanted)
    return json as T
  }

const finite = (json: unknown, wanted: string) => {
  // Number('') is 0, so an empty text needs a word of its own.
  const number = typeof json === 'string' && json.trim() ? Number(json) : json
  if (typeof number !== 'number' || !Number.isFinite(number)) throw wrong(json, wanted)
  return number
}

export const text = (options?: Json<string>) => plain('String', '', exactly('text', ''), options)

/** For codes among which numbers may stand. */
export const anyText = () => plain('String', '', String)

export const bool = (options?: Json<boolean>) => plain<boolean>('Bool', false, exactly('true or false', false), options)

export const double = (options?: Json<number>) => plain('Double', 0, (json) => finite(json, 'a number'), options)

/** `strict` takes no number that is given as text. */
export const long = ({ strict, ...options }: Json<number> & { strict?: true } = {}) =>
  plain<number>(
    'Long',
    0,
    (json) => {
      const number = strict ? json : finite(json, 'an integer')
      if (!Number.isInteger(number)) throw wrong(json, 'an integer')
      if (!Number.isSafeInteger(number)) throw new RangeError(`${json} is too large`)
      return number as number
    },
    options,
  )

function dateOf(text: string): Date {
  const date = new Date(/^\d{4}-\d\d-\d\d$/.test(text) ? `${text}T00:00:00` : text)
  if (!Number.isNaN(date.getTime())) return date
  // Not every browser reads the short forms, such as "20270331T100000Z" or a time zone of hours alone.
  const long = text
    .replace(/^(\d{4})(\d\d)(\d\d)/, '$1-$2-$3')
    .replace(/T(\d\d)(\d\d)(\d\d)/, 'T$1:$2:$3')
    .replace(/(T.+[+-]\d\d)(\d\d)?$/, (_, hours, minutes = '00') => `${hours}:${minutes}`)
  if (long === text) throw new TypeError('Not a date')
  return dateOf(long)
}

/** An instant, or a plain date, which is local; `endOfDay` moves it to the last second of its day. */
export const date = ({ endOfDay, now, ...options }: Json & { endOfDay?: true; now?: true } = {}): Field<Date> => ({
  type: 'DateTime',
  ...options,
  get empty() {
    return now ? new Date() : new Date(0)
  },
  read(value) {
    if (typeof value !== 'string') throw wrong(value, 'a date')
    const read = dateOf(value)
    if (endOfDay) read.setHours(23, 59, 59, 0)
    return read
  },
  write: (value) => value.toISOString(),
})

/** Any JSON value, kept as its text. */
export const jsonText = (options?: Json<string>): Field<string> => ({
  ...plain('String', '', JSON.stringify, options),
  write: (value) => (value ? JSON.parse(value) : null),
})

type Model<T> = ModelClass<T> | (() => ModelClass<T>)
const later = <T>(model: Model<T>) => ('modelName' in model ? () => model : (model as () => ModelClass<T>))

/** Another record within this one. A function gives a class that is declared further down. */
export function one<T>(model: Model<T>, options: Json = {}): Field<T> {
  const inner = later(model)
  return {
    type: 'Object',
    model: inner,
    ...options,
    get empty() {
      return new (inner())()
    },
    read: (value) => inner().fromJson(value) as T,
    write: (value) => inner().toJson(value),
  }
}

/** `wrap` names the one field that each plain value of a list becomes; elements that are records already stay so. */
export function list<T>(
  item: Model<T> | Field<T>,
  { wrap, ...options }: Json & { wrap?: string } = {},
): Field<readonly T[]> {
  const field = 'read' in item ? item : one(item)
  return {
    type: field.type === 'Object' ? 'ObjectList' : 'StringList',
    model: field.model,
    ...options,
    empty: [],
    read(value) {
      if (!Array.isArray(value)) throw wrong(value, 'a list')
      return value.map((element) => field.read(wrap && Object(element) !== element ? { [wrap]: element } : element))
    },
    write: (value) =>
      value.map((element) => (wrap ? (field.write(element) as Record<string, unknown>)[wrap] : field.write(element))),
  }
}

// The field itself lies beneath: a spread would call the getter of `empty` once and for all.
const marked = <T>(field: Field<T>, marks: Partial<Field<T>>) => ({ __proto__: field, ...marks }) as unknown as Field<T>

/** null where there is nothing. `missing` stands for what an answer leaves out, where that means something. */
export const optional = <T>(field: Field<T>, options: { missing?: T } = {}): Field<T | null> =>
  marked<T | null>(field as Field<T | null>, {
    ...options,
    nullable: true,
    empty: null,
    write: (value) => (value === null ? null : field.write(value)),
  })

export const local = <T>(field: Field<T>) => marked(field, { local: true })
export const onlyId = (field: Field<number>) => marked(field, { onlyId: true })
export const sortLast = <T>(field: Field<T>) => marked(field, { sortLast: true })
export const made = <R, T>(field: Field<T>, make: (record: R, answer: unknown) => T) => marked(field, { make })
export const computed = <R, T>(field: Field<T>, compute: (record: R) => T) => marked(field, { compute, local: true })

/** Fields that lie in the record's JSON text. */
export const encrypted = <F extends Fields>(fields: F) =>
  Object.fromEntries(Object.entries(fields).map(([key, field]) => [key, marked(field, { encrypted: true })])) as F
