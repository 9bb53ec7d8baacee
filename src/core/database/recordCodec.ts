import type { Field, PropertyType } from './fields'
import { isHelper, type ModelClass, readFields, writeFields } from './model'
import type { RecordBuffer } from './recordBuffer'

/*
 * A stored record: its static size S (2 bytes), a slot for each property up to S, then the texts, lists and inner
 * records. Texts and lists lie where their slot points, counted from the record's first byte; 0 is null. An inner
 * record is a whole record itself. All numbers are little-endian, lengths and positions have 3 bytes.
 */

const widths: Readonly<Record<PropertyType, number>> = {
  Bool: 1,
  Long: 8,
  Double: 8,
  DateTime: 8,
  String: 3,
  Object: 3,
  StringList: 3,
  ObjectList: 3,
}

interface Property {
  readonly name: string
  readonly type: PropertyType
  readonly field?: Field<unknown>
}

/**
 * The properties of each type in the order of their slots, as "name type". What a later version of the app adds comes
 * last, so that records of earlier versions stay readable.
 */
export type Layout = Readonly<Record<string, readonly string[]>>

/** By name: the order in which texts and lists are written. */
export function propertiesOf(model: ModelClass): readonly Property[] {
  const fields = Object.entries<Field<unknown>>(model.fields)
  const properties: Property[] = fields
    .filter(([, { encrypted, onlyId }]) => !encrypted && !onlyId)
    .map(([name, field]) => ({ name, type: field.type, field }))
  properties.push({ name: 'hashCode', type: 'Long' })
  if (fields.some(([, { encrypted }]) => encrypted)) properties.push({ name: 'encryptedJson', type: 'String' })
  return properties.sort((a, b) => (a.name < b.name ? -1 : 1))
}

const slotOf = ({ name, type }: Property) => `${name} ${type}`

export function layoutOf(model: ModelClass, before: Layout = {}): Layout {
  const layout: Record<string, readonly string[]> = { ...before }
  const add = (type: ModelClass) => {
    const properties = propertiesOf(type)
    const slots = before[type.modelName] ?? []
    layout[type.modelName] = [...slots, ...properties.map(slotOf).filter((slot) => !slots.includes(slot))]
    for (const { field } of properties) {
      const inner = field?.model?.()
      if (inner && !(inner.modelName in layout && seen.has(inner))) {
        seen.add(inner)
        add(inner)
      }
    }
  }
  const seen = new Set([model])
  add(model)
  return layout
}

/** Writes and reads the records of one type, as its declaration says. */
export class RecordCodec<T = unknown> {
  readonly #model: ModelClass<T>
  readonly #properties: readonly Property[]
  readonly #slots: readonly number[]
  readonly #size: number
  readonly #inner: readonly (RecordCodec | undefined)[]
  readonly #encrypted: readonly [string, Field<unknown>][]
  readonly #idField: string | undefined
  /** The text of the record that was estimated last: it is written next. */
  #sealed: { record?: T; text: string } = { text: '' }

  constructor(model: ModelClass<T>, layout: Layout = layoutOf(model), codecs = new Map<string, RecordCodec>()) {
    codecs.set(model.modelName, this as unknown as RecordCodec)
    this.#model = model
    this.#properties = propertiesOf(model)
    this.#encrypted = Object.entries<Field<unknown>>(model.fields).filter(([, { encrypted }]) => encrypted)
    this.#idField = Object.keys(model.fields).find((name) => model.fields[name]?.onlyId)
    const slots = new Map<string, number>()
    let size = 2
    for (const slot of layout[model.modelName] ?? []) {
      slots.set(slot, size)
      size += widths[slot.slice(slot.indexOf(' ') + 1) as PropertyType]
    }
    this.#size = size
    this.#slots = this.#properties.map((property) => slots.get(slotOf(property))!)
    this.#inner = this.#properties.map(({ field }) => {
      const type = field?.model?.()
      return type && (codecs.get(type.modelName) ?? new RecordCodec(type, layout, codecs))
    })
  }

  /** At least the record's length. */
  estimate(record: T) {
    let size = this.#size
    for (let at = 0; at < this.#properties.length; at++) {
      const { name, type } = this.#properties[at]!
      if (widths[type] !== 3) continue
      const value = name === 'encryptedJson' ? this.#seal(record) : record[name as keyof T]
      if (value === null) continue
      size += 3
      // A code unit takes 3 bytes at most.
      if (type === 'String') size += 3 * (value as string).length
      else if (type === 'Object') size += this.#inner[at]!.estimate(value)
      else if (type === 'StringList') for (const text of value as string[]) size += 3 + 3 * text.length
      else for (const item of value as unknown[]) size += 3 + this.#inner[at]!.estimate(item)
    }
    return size
  }

  /** Appends the record, for which the buffer must have room. Gives its hash, which is stored with it. */
  write(record: T, buffer: RecordBuffer) {
    const { bytes, view, end: start } = buffer
    view.setUint16(start, this.#size, true)
    bytes.fill(0, start + 2, start + this.#size)
    buffer.end = start + this.#size
    let hash = 0
    let hashSlot = 0
    for (let at = 0; at < this.#properties.length; at++) {
      const { name, type } = this.#properties[at]!
      const slot = start + this.#slots[at]!
      if (name === 'hashCode') {
        hashSlot = slot
        continue
      }
      const value = name === 'encryptedJson' ? this.#seal(record) : record[name as keyof T]
      let part = 0
      if (type === 'Bool') bytes[slot] = part = value === null ? 0 : value ? 2 : 1
      else if (type === 'Double') {
        if (value === null) view.setUint32(slot + 4, 0xfff80000, true)
        else view.setFloat64(slot, value as number, true)
        part = view.getInt32(slot, true) ^ view.getInt32(slot + 4, true)
      } else if (type === 'Long' || type === 'DateTime') {
        buffer.setLong(slot, type === 'Long' || value === null ? (value as number | null) : microseconds(value as Date))
        part = view.getInt32(slot, true) ^ view.getInt32(slot + 4, true)
      } else if (value !== null) {
        const position = buffer.end
        buffer.setNumber3(slot, position - start)
        buffer.end += 3
        if (type === 'String') {
          buffer.setNumber3(position, buffer.append(value as string))
          part = buffer.hash(position)
        } else if (type === 'Object') {
          part = this.#inner[at]!.write(value, buffer)
          buffer.setNumber3(position, buffer.end - position - 3)
        } else {
          const items = value as readonly unknown[]
          buffer.setNumber3(position, items.length)
          buffer.end += 3 * items.length
          for (let index = 0; index < items.length; index++) {
            const before = buffer.end
            if (type === 'StringList') {
              buffer.append(items[index] as string)
              part = mixed(part, buffer.hash(before))
            } else part = mixed(part, this.#inner[at]!.write(items[index], buffer))
            buffer.setNumber3(position + 3 + 3 * index, buffer.end - before + 1)
          }
        }
      }
      if (!isHelper(name)) hash = mixed(hash, part)
    }
    buffer.setLong(hashSlot, hash)
    return hash
  }

  read(buffer: RecordBuffer, start: number, id = 0): T {
    const values: Record<string, unknown> = {}
    if (this.#idField) values[this.#idField] = id
    for (let at = 0; at < this.#properties.length; at++) {
      const { name, field } = this.#properties[at]!
      if (name === 'encryptedJson') {
        const json = this.readProperty(buffer, start, at)
        if (json) Object.assign(values, readFields(this.#model.modelName, this.#encrypted, JSON.parse(json as string)))
      } else if (field && !field.compute) values[name] = this.readProperty(buffer, start, at)
    }
    return new this.#model(values)
  }

  /** One property alone, by its place among the names. */
  readProperty(buffer: RecordBuffer, start: number, id: number): unknown {
    const property = this.#properties[id]
    if (!property) throw new RangeError(`Unknown property with id ${id}`)
    const { type, field } = property
    const slot = this.#slots[id]!
    // The record is older than the property.
    const value = slot < buffer.view.getUint16(start, true) ? this.#valueAt(buffer, start, slot, type, id) : null
    return value === null && field && !field.nullable ? undefined : value
  }

  #valueAt(buffer: RecordBuffer, start: number, offset: number, type: PropertyType, id: number) {
    const slot = start + offset
    if (type === 'Bool') return buffer.bytes[slot] ? buffer.bytes[slot] === 2 : null
    if (type === 'Long') return buffer.long(slot)
    if (type === 'Double') {
      const value = buffer.view.getFloat64(slot, true)
      return Number.isNaN(value) ? null : value
    }
    if (type === 'DateTime') {
      const value = buffer.long(slot)
      return value === null ? null : new Date(Math.round(value / 1000))
    }
    if (!buffer.number3(slot)) return null
    const position = start + buffer.number3(slot)
    const length = buffer.number3(position)
    if (type === 'String') return buffer.text(position + 3, length)
    if (type === 'Object') return this.#inner[id]!.read(buffer, position + 3)
    let from = position + 3 + 3 * length
    const items: unknown[] = []
    for (let index = 0; index < length; index++) {
      const size = buffer.number3(position + 3 + 3 * index) - 1
      if (type === 'StringList') items.push(size < 0 ? '' : buffer.text(from, size))
      else items.push(size < 0 ? this.#inner[id]!.empty() : this.#inner[id]!.read(buffer, from))
      from += Math.max(size, 0)
    }
    return items
  }

  empty() {
    return new this.#model()
  }

  #seal(record: T) {
    if (this.#sealed.record !== record) {
      const text = JSON.stringify(writeFields(this.#encrypted, record as Record<string, unknown>))
      this.#sealed = { record, text }
    }
    return this.#sealed.text
  }
}

const microseconds = (date: Date) => (Number.isNaN(date.getTime()) ? null : date.getTime() * 1000)

/** The order counts. */
const mixed = (hash: number, part: number) => (Math.imul(hash, 31) + part) & 0x7fffffff
