import type { Collection } from './collection'
import type { Transaction } from './database'
import { DatabaseUpdateDatabaseModel, modelMark } from './freshness'
import { type ModelClass, recordId, recordKey, same, stringHash } from './model'
import type { Pause } from './pause'

interface Staged {
  records: Map<number, unknown>
  ids: Set<number>
}

/** Takes a transaction's writes before the disk does. Lists are worked off bit by bit, or at once when they are read. */
export class Stage implements Transaction {
  readonly staged = new Map<ModelClass, Staged>()
  readonly #collections: ReadonlyMap<ModelClass, Collection>
  readonly #steps: Iterator<void>[] = []

  constructor(collections: ReadonlyMap<ModelClass, Collection>) {
    this.#collections = collections
  }

  all<T>(model: ModelClass<T>) {
    for (const step of this.#steps.splice(0)) while (!step.next().done);
    return this.#read(model) as ReadonlyMap<number, T>
  }

  put<T>(model: ModelClass<T>, items: readonly T[]) {
    this.#read(model)
    this.#steps.push(this.#put(model, items))
  }

  merge<T>(model: ModelClass<T>, items: readonly T[], replaces: (stored: T) => boolean = () => true) {
    this.#read(model)
    this.#steps.push(this.#merge(model, items, replaces))
  }

  remove<T>(model: ModelClass<T>, ids: readonly number[]) {
    this.#read(model)
    this.#steps.push(this.#remove(model, ids))
  }

  async finish(pause: Pause) {
    for (const step of this.#steps) while (!step.next().done) if (pause.due) await pause.take()
  }

  #read(model: ModelClass): ReadonlyMap<number, unknown> {
    const records = this.staged.get(model)?.records ?? this.#collections.get(model)?.records
    if (!records) throw new Error(`${model.modelName} isn't part of this transaction`)
    return records
  }

  /** undefined removes the record. */
  #set(model: ModelClass, id: number, item: unknown) {
    const stored = this.#read(model).get(id)
    // An equal record keeps its identity, so that its watchers stay quiet and the disk has nothing to do.
    if (same(stored, item, true)) return
    let staged = this.staged.get(model)
    if (!staged) {
      staged = { records: new Map(this.#read(model)), ids: new Set() }
      this.staged.set(model, staged)
    }
    staged.ids.add(id)
    if (item === undefined) staged.records.delete(id)
    else staged.records.set(id, item)
  }

  *#put<T>(model: ModelClass<T>, items: readonly T[]) {
    for (const item of items) {
      const id = recordId(model, item)
      this.#set(model, id, joined(model, item, this.#read(model).get(id) as T | undefined))
      yield
    }
  }

  *#merge<T>(model: ModelClass<T>, items: readonly T[], replaces: (stored: T) => boolean) {
    const ids = new Set<number>()
    for (const item of items) {
      const id = recordId(model, item)
      ids.add(id)
      this.#set(model, id, merged(model, item, this.#read(model).get(id) as T | undefined))
      yield
    }
    const stored = this.#read(model) as ReadonlyMap<number, T>
    yield* this.#remove(
      model,
      [...stored].filter(([id, record]) => !ids.has(id) && replaces(record)).map(([id]) => id),
    )
  }

  *#remove(model: ModelClass, ids: readonly number[]) {
    for (const id of ids) {
      const stored = this.#read(model).get(id)
      if (stored === undefined) continue
      this.#set(model, id, undefined)
      // Else it would count as fresh, and gone.
      const mark = stringHash(modelMark(model, String(recordKey(model, stored))))
      this.#set(DatabaseUpdateDatabaseModel, mark, undefined)
      yield
    }
  }
}

/** Even a record that is saved alone leaves some fields to both copies. */
function joined<T>(model: ModelClass<T>, item: T, stored: T | undefined): T {
  const join = model.stored?.join
  return join && stored ? new model({ ...(item as object), ...join(item as never, stored as never) }) : item
}

function merged<T>(model: ModelClass<T>, item: T, stored: T | undefined): T {
  if (!stored) return item
  const { keep = [], keepWithin = [], keepAlways = [] } = model.stored ?? {}
  const values = { ...item } as Record<string, unknown>
  const old = stored as Record<string, unknown>
  for (const key of keep) values[key] ??= old[key]
  for (const key of keepWithin) values[key] = filled(values[key] as object | null, old[key] as object | null)
  for (const key of ['detailsLoaded', ...keepAlways]) if (key in model.fields) values[key] = old[key]
  return joined(model, new model(values), stored)
}

/** An inner record with what only the older one says. */
function filled(record: object | null, older: object | null) {
  if (!record || !older) return record ?? older
  const said = Object.entries(record).filter(([, value]) => value !== null)
  return new (record.constructor as new (values: object) => object)({ ...older, ...Object.fromEntries(said) })
}
