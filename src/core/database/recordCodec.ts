import type { Field } from './fields'
import { isHelper, type ModelClass, readFields, writeFields } from './model'
import type { RecordBuffer } from './recordBuffer'
import { type Layout, layoutOf, type Property, propertiesOf, slotName, slotWidth } from './recordLayout'

/*
 * A stored record: its static size S (2 bytes), a slot for each property up to S, then the texts, lists and inner
 * records. Texts and lists lie where their slot points, counted from the record's first byte; 0 is null. An inner
 * record is a whole record itself. All numbers are little-endian, lengths and positions have 3 bytes.
 */

interface Slot extends Property {
  /** Counted from the record's first byte. */
  readonly at: number
  readonly inner?: RecordCodec
}

/** Writes and reads the records of one type, as its declaration says. */
export class RecordCodec<T = unknown> {
  readonly #model: ModelClass<T>
  readonly #size: number
  readonly #slots: readonly Slot[]
  /** In the order in which the constructor sets them: the browser then keeps one shape for all records of a type. */
  readonly #fields: readonly { name: string; field: Field<unknown>; slot: Slot | undefined }[]
  readonly #encrypted: readonly [string, Field<unknown>][]
  readonly #jsonSlot: Slot | undefined
  /** The text of the record that was estimated last: it is written next. */
  #sealed: { record?: T; text: string } = { text: '' }

  constructor(model: ModelClass<T>, layout: Layout = layoutOf(model), codecs = new Map<ModelClass, RecordCodec>()) {
    codecs.set(model, this as unknown as RecordCodec)
    const places = new Map<string, number>()
    let size = 2
    for (const slot of layout[model.modelName] ?? []) {
      places.set(slot, size)
      size += slotWidth(slot)
    }
    const codecOf = (type: ModelClass) => codecs.get(type) ?? new RecordCodec(type, layout, codecs)
    this.#model = model
    this.#size = size
    this.#slots = propertiesOf(model).map((property) => {
      const inner = property.field?.model?.()
      return { ...property, at: places.get(slotName(property))!, ...(inner && { inner: codecOf(inner) }) }
    })
    const fields = Object.entries<Field<unknown>>(model.fields)
    const slotOf = (name: string) => this.#slots.find((slot) => slot.name === name)
    this.#fields = fields
      .filter(([, { compute }]) => !compute)
      .map(([name, field]) => ({ name, field, slot: slotOf(name) }))
    this.#encrypted = fields.filter(([, { encrypted }]) => encrypted)
    this.#jsonSlot = slotOf('encryptedJson')
  }

  /** At least the record's length. */
  estimate(record: T) {
    let size = this.#size
    for (const { name, type, inner } of this.#slots) {
      if (type === 'Bool' || type === 'Long' || type === 'Double' || type === 'DateTime') continue
      const value = name === 'encryptedJson' ? this.#seal(record) : record[name as keyof T]
      if (value === null) continue
      size += 3
      // A code unit takes 3 bytes at most.
      if (type === 'String') size += 3 * (value as string).length
      else if (type === 'Object') size += inner!.estimate(value)
      else if (type === 'StringList') for (const text of value as (string | null)[]) size += 3 + 3 * (text?.length ?? 0)
      else for (const item of value as unknown[]) size += 3 + (item === null ? 0 : inner!.estimate(item))
    }
    return size
  }

  /** Appends the record, for which the buffer must have room. Gives its value hash, which is stored with it. */
  write(record: T, buffer: RecordBuffer) {
    const { bytes, view, end: start } = buffer
    view.setUint16(start, this.#size, true)
    bytes.fill(0, start + 2, start + this.#size)
    buffer.end = start + this.#size
    let hash = 0
    let hashAt = 0
    for (const slot of this.#slots) {
      const { name, at } = slot
      if (name === 'hashCode') {
        hashAt = start + at
        continue
      }
      const value = name === 'encryptedJson' ? this.#seal(record) : record[name as keyof T]
      const part = value === null ? 0 : this.#writeValue(value, slot, buffer, start)
      if (value === null) writeNull(slot, buffer, start + at)
      if (!isHelper(name)) hash = mixed(hash, part)
    }
    buffer.setLong(hashAt, hash)
    return hash
  }

  #writeValue(value: unknown, { type, at, inner }: Slot, buffer: RecordBuffer, start: number) {
    const { bytes, view } = buffer
    const slot = start + at
    if (type === 'Bool') {
      bytes[slot] = value ? 2 : 1
      return bytes[slot]!
    }
    if (type === 'Long' || type === 'DateTime' || type === 'Double') {
      if (type === 'Double') view.setFloat64(slot, value as number, true)
      else buffer.setLong(slot, type === 'Long' ? (value as number) : (value as Date).getTime() * 1000)
      return view.getInt32(slot, true) ^ view.getInt32(slot + 4, true)
    }
    const position = buffer.end
    buffer.setNumber3(slot, position - start)
    buffer.end += 3
    if (type === 'String') {
      buffer.setNumber3(position, buffer.append(value as string))
      return buffer.hash(position)
    }
    if (type === 'Object') {
      const hash = inner!.write(value, buffer)
      buffer.setNumber3(position, buffer.end - position - 3)
      return hash
    }
    const items = value as readonly unknown[]
    buffer.setNumber3(position, items.length)
    buffer.end += 3 * items.length
    let hash = items.length
    for (let index = 0; index < items.length; index++) {
      const from = buffer.end
      if (items[index] === null) {
        buffer.setNumber3(position + 3 + 3 * index, 0)
        continue
      }
      if (inner) hash = mixed(hash, inner.write(items[index], buffer))
      else {
        buffer.append(items[index] as string)
        hash = mixed(hash, buffer.hash(from))
      }
      buffer.setNumber3(position + 3 + 3 * index, buffer.end - from + 1)
    }
    return hash
  }

  /** `id` is for the field that has no other place. */
  read(buffer: RecordBuffer, start: number, id = 0): T {
    const record = new this.#model(null) as Record<string, unknown>
    const size = buffer.view.getUint16(start, true)
    const json = this.#jsonSlot && readValue(buffer, start, size, this.#jsonSlot)
    const sealed = json ? readFields(this.#model.modelName, this.#encrypted, JSON.parse(json as string)) : {}
    for (const { name, field, slot } of this.#fields) {
      const value = slot ? readValue(buffer, start, size, slot) : field.onlyId ? id : (sealed[name] ?? null)
      record[name] = value === null && !field.nullable ? field.empty : value
    }
    return record as T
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

/** A slot of zeros is null, but for the numbers. */
function writeNull({ type }: Slot, buffer: RecordBuffer, slot: number) {
  if (type === 'Double') buffer.view.setUint32(slot + 4, 0xfff80000, true)
  if (type === 'Long' || type === 'DateTime') buffer.setLong(slot, Number.NaN)
}

function readValue(buffer: RecordBuffer, start: number, size: number, { type, at, inner }: Slot): unknown {
  // The record is older than the property.
  if (at >= size) return null
  const slot = start + at
  if (type === 'Bool') return buffer.bytes[slot] === 0 ? null : buffer.bytes[slot] === 2
  if (type === 'Long') return buffer.long(slot)
  if (type === 'Double') {
    const value = buffer.view.getFloat64(slot, true)
    return Number.isNaN(value) ? null : value
  }
  if (type === 'DateTime') {
    const microseconds = buffer.long(slot)
    return microseconds === null ? null : new Date(Math.round(microseconds / 1000))
  }
  const offset = buffer.number3(slot)
  if (!offset) return null
  const position = start + offset
  const length = buffer.number3(position)
  if (type === 'String') return buffer.text(position + 3, length)
  if (type === 'Object') return inner!.read(buffer, position + 3)
  const items = new Array<unknown>(length)
  let from = position + 3 + 3 * length
  for (let index = 0; index < length; index++) {
    // One more than the element's length; 0 is null.
    const entry = buffer.number3(position + 3 + 3 * index)
    if (entry) items[index] = inner ? inner.read(buffer, from) : buffer.text(from, entry - 1)
    else items[index] = inner ? inner.empty() : ''
    from += Math.max(entry - 1, 0)
  }
  return items
}

/** The order counts. */
const mixed = (hash: number, part: number) => (Math.imul(hash, 31) + part) & 0x7fffffff
