import { WorkerMissing } from './backgroundStore'
import { ChangedElsewhere, type CollectionChange, type EncryptedStore, type Writer } from './encryptedStore'
import type { ModelClass } from './model'
import type { Pause } from './pause'
import { RecordBuffer } from './recordBuffer'
import { RecordCodec } from './recordCodec'
import { type Layout, layoutOf } from './recordLayout'

/** The first batch holds most lists whole: each batch leaves something behind on the disk when it is written again. */
const firstBatch = 1024 * 1024
/** The others are encrypted and written while the next ones are encoded. */
const otherBatch = 512 * 1024
/** Smaller ones are put together: single records would each leave a batch of their own. */
const smallBatch = 128 * 1024
/** Before each record: its id and its length. */
const header = 12

/** The cause says why: another key, damage, or a disk that fails. */
export class UnreadableCollection extends Error {}

/** The records of one type in memory, and the batches in which they lie on disk. */
export class Collection {
  readonly model: ModelClass
  readonly records: ReadonlyMap<number, unknown>
  readonly #codec: RecordCodec
  /** Until it is on disk. */
  readonly #newLayout: Layout | undefined
  readonly #batchOf: ReadonlyMap<number, number>
  readonly #sizes: ReadonlyMap<number, number>

  #list: readonly unknown[] | undefined

  private constructor(
    model: ModelClass,
    records: Collection['records'],
    codec: RecordCodec,
    newLayout: Layout | undefined,
    batchOf: ReadonlyMap<number, number>,
    sizes: ReadonlyMap<number, number>,
  ) {
    this.model = model
    this.records = records
    this.#codec = codec
    this.#newLayout = newLayout
    this.#batchOf = batchOf
    this.#sizes = sizes
  }

  /** All records by their ids: the same order after each start. */
  get list(): readonly unknown[] {
    this.#list ??= [...this.records].sort(([one], [other]) => one - other).map(([, record]) => record)
    return this.#list
  }

  static async load(model: ModelClass, store: EncryptedStore, pause: Pause) {
    try {
      return await Collection.#read(model, store, pause)
    } catch (cause) {
      if (cause instanceof ChangedElsewhere || cause instanceof WorkerMissing) throw cause
      throw new UnreadableCollection(model.modelName, { cause })
    }
  }

  static #read(model: ModelClass, store: EncryptedStore, pause: Pause) {
    return store.read(model.modelName, async (batches, before) => {
      const layout = layoutOf(model, before)
      const codec = new RecordCodec(model, layout)
      const records = new Map<number, unknown>()
      const batchOf = new Map<number, number>()
      const sizes = new Map<number, number>()
      for (const { batch, bytes } of batches) {
        const buffer = new RecordBuffer(await bytes)
        sizes.set(batch, buffer.bytes.length)
        for (let at = 0; at < buffer.bytes.length; at += header + buffer.view.getUint32(at + 8, true)) {
          const id = buffer.view.getFloat64(at, true)
          records.set(id, codec.read(buffer, at + header, id))
          batchOf.set(id, batch)
          if (pause.due) await pause.take()
        }
      }
      const isNew = JSON.stringify(layout) !== JSON.stringify(before)
      return new Collection(model, records, codec, isNew ? layout : undefined, batchOf, sizes)
    })
  }

  isOnDisk(id: number) {
    return this.#batchOf.has(id)
  }

  /** The same on disk, with other records in memory. */
  with(records: Collection['records']) {
    return new Collection(this.model, records, this.#codec, this.#newLayout, this.#batchOf, this.#sizes)
  }

  /** What has to be written so that these records are on disk, and the collection as it is then. */
  async changed(records: Collection['records'], ids: ReadonlySet<number>, writer: Writer, pause: Pause) {
    const old = new Set([...ids].map((id) => this.#batchOf.get(id)).filter((batch) => batch !== undefined))
    for (const [batch, size] of this.#sizes) if (size < smallBatch) old.add(batch)
    const batchOf = new Map<number, number>()
    const moved: number[] = []
    for (const [id, batch] of this.#batchOf)
      if (!old.has(batch)) batchOf.set(id, batch)
      else if (records.has(id) && !ids.has(id)) moved.push(id)
    // What has changed will change again: it lies together from now on.
    for (const id of ids) if (records.has(id)) moved.push(id)

    const sizes = new Map([...this.#sizes].filter(([batch]) => !old.has(batch)))
    const put: [number, ReturnType<Writer['seal']>][] = []
    // Their numbers are taken again: an overwritten batch leaves less behind on the disk than a deleted one.
    const free = [...old]
    let last = Math.max(0, ...this.#sizes.keys())
    const buffer = new RecordBuffer()
    let batch = 0
    for (const [at, id] of moved.entries()) {
      if (buffer.end === 0) batch = free.shift() ?? ++last
      batchOf.set(id, batch)
      this.#append(buffer, id, records.get(id))
      if (buffer.end >= (put.length ? otherBatch : firstBatch) || at === moved.length - 1) {
        put.push([batch, writer.seal(buffer.bytes.subarray(0, buffer.end))])
        sizes.set(batch, buffer.end)
        buffer.end = 0
      }
      if (pause.due) await pause.take()
    }
    const change: CollectionChange = {
      collection: this.model.modelName,
      put,
      remove: free,
      ...(this.#newLayout && { layout: this.#newLayout }),
    }
    return { change, collection: new Collection(this.model, records, this.#codec, undefined, batchOf, sizes) }
  }

  #append(buffer: RecordBuffer, id: number, record: unknown) {
    buffer.reserve(header + this.#codec.estimate(record))
    const start = buffer.end
    buffer.view.setFloat64(start, id, true)
    buffer.end += header
    this.#codec.write(record, buffer)
    buffer.view.setUint32(start + 8, buffer.end - start - header, true)
  }
}
