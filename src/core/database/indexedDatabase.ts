import { type DBSchema, deleteDB, type IDBPDatabase, openDB } from 'idb'
import { defer, distinctUntilChanged, filter, map, Subject, startWith, switchMap } from 'rxjs'
import { logger } from '../device/logger'
import { DatabaseService, type Query, type Transaction } from './database'
import { DatabaseUpdateDatabaseModel } from './freshness'
import { type BoundTo, type ModelClass, recordId, same } from './model'

interface Kept {
  boundTo: BoundTo
  nonce: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}
interface CacheSchema extends DBSchema {
  /** One value a collection, encrypted whole; beside them the text that proves the key. */
  collections: { key: string; value: Kept }
}
type Records = Map<number, unknown>

const name = 'vyr_instance'
const keyTest = 'EncryptionTestDatabaseModel'
const log = logger('DatabaseService')

/** Collections become plain objects in memory when they are first used; on disk lies each one encrypted. */
export class IndexedDatabase extends DatabaseService {
  #opening: Promise<{ db: IDBPDatabase<CacheSchema>; key: CryptoKey }> | undefined
  readonly #collections = new Map<string, Records>()
  readonly #changes = new Subject<ReadonlySet<string>>()
  #queue: Promise<unknown> = Promise.resolve()
  /** Counts what was cleared, so that a slow look doesn't bring it back. */
  #clearings = 0

  async init(key: string | Promise<string>) {
    this.#opening ??= open(key)
    try {
      await this.#opening
    } catch (error) {
      // The next call opens anew: a failed opening must not last until the app is ended.
      this.#opening = undefined
      throw error
    }
  }

  async reset() {
    await this.#inTurn(async () => {
      const opened = await this.#opening?.catch(() => undefined)
      opened?.db.close()
      this.#opening = undefined
      await deleteDB(name)
      this.#clearings++
      this.#collections.clear()
    })
  }

  write<R>(models: readonly ModelClass[], action: (tx: Transaction) => R) {
    return this.#inTurn(() => this.#commit(models, action))
  }

  async getById<T>(model: ModelClass<T>, id: number) {
    await this.#load([model])
    return (this.#collections.get(model.modelName)?.get(id) as T | undefined) ?? null
  }

  watchById<T>(model: ModelClass<T>, id: number) {
    return this.#watch(model, (records) => (records.get(id) as T | undefined) ?? null).pipe(distinctUntilChanged())
  }

  watchQuery<T>(model: ModelClass<T>, query: Query<T> = {}) {
    return this.#watch(model, (records) => evaluate([...records.values()] as T[], query)).pipe(
      distinctUntilChanged((a, b) => a.length === b.length && a.every((item, at) => item === b[at])),
    )
  }

  async clear(boundTo: BoundTo) {
    await this.#inTurn(async () => {
      const { db } = await this.#open()
      const all = await db.getAllKeys('collections')
      const kept = await Promise.all(all.map((collection) => db.get('collections', collection)))
      const gone = all.filter((collection, at) => kept[at]?.boundTo === boundTo && collection !== keyTest)
      const marks = (tx: Transaction) => {
        const old = [...tx.all(DatabaseUpdateDatabaseModel)].filter(([, { modelMark }]) =>
          gone.some((collection) => modelMark.startsWith(`${collection}-`)),
        )
        tx.remove(
          DatabaseUpdateDatabaseModel,
          old.map(([id]) => id),
        )
      }
      await this.#commit([DatabaseUpdateDatabaseModel], marks, gone)
    })
  }

  /** Changes reach memory, and so the watchers, only when the disk has them. */
  async #commit<R>(models: readonly ModelClass[], action: (tx: Transaction) => R, gone: readonly string[] = []) {
    await this.#load(models)
    const staged = new Map<string, { model: ModelClass; records: Records }>()
    const result = action(this.#transaction(models, staged))
    if (!staged.size && !gone.length) return result
    const { db, key } = await this.#open()
    // Encrypted first: the store's transaction ends while anything else is awaited.
    const kept = await Promise.all(
      [...staged].map(
        async ([collection, { model, records }]) => [collection, await seal(key, model, records)] as const,
      ),
    )
    const tx = db.transaction('collections', 'readwrite')
    for (const [collection, value] of kept) tx.store.put(value, collection)
    for (const collection of gone) tx.store.delete(collection)
    await tx.done
    for (const [collection, { records }] of staged) this.#collections.set(collection, records)
    if (gone.length) this.#clearings++
    for (const collection of gone) this.#collections.delete(collection)
    this.#changes.next(new Set([...staged.keys(), ...gone]))
    return result
  }

  /** Writes run one after another, each on what the one before has left. */
  #inTurn<R>(action: () => Promise<R>) {
    const turn = this.#queue.then(action)
    this.#queue = turn.catch(() => undefined)
    return turn
  }

  #open() {
    if (!this.#opening) throw new Error('Database is not initialized!')
    return this.#opening
  }

  async #load(models: readonly ModelClass[]): Promise<void> {
    const missing = models.filter((model) => !this.#collections.has(model.modelName))
    if (!missing.length) return
    const clearings = this.#clearings
    const { db, key } = await this.#open()
    const loaded = await Promise.all(
      missing.map(async (model) => {
        const kept = await db.get('collections', model.modelName)
        return [model.modelName, kept ? await unseal(key, model, kept) : new Map()] as const
      }),
    )
    if (clearings !== this.#clearings) return this.#load(models)
    // Another caller may have loaded, and written, in the meantime.
    for (const [collection, records] of loaded)
      if (!this.#collections.has(collection)) this.#collections.set(collection, records)
  }

  #records(model: ModelClass) {
    const records = this.#collections.get(model.modelName)
    if (!records) throw new Error(`${model.modelName} isn't part of this transaction`)
    return records
  }

  #watch<T, R>(model: ModelClass<T>, read: (records: Records) => R) {
    return this.#changes.pipe(
      filter((changed) => changed.has(model.modelName)),
      startWith(null),
      switchMap(() => defer(() => this.#load([model]))),
      map(() => read(this.#collections.get(model.modelName) ?? new Map())),
    )
  }

  #transaction(models: readonly ModelClass[], staged: Map<string, { model: ModelClass; records: Records }>) {
    const read = (model: ModelClass) => {
      if (!models.includes(model)) throw new Error(`${model.modelName} isn't part of this transaction`)
      return staged.get(model.modelName)?.records ?? this.#records(model)
    }
    const change = (model: ModelClass) => {
      const records = read(model)
      if (staged.has(model.modelName)) return records
      const copy = new Map(records)
      staged.set(model.modelName, { model, records: copy })
      return copy
    }
    const put = (model: ModelClass, id: number, item: unknown) => {
      // An equal record keeps its identity, so that its watchers stay quiet.
      if (!same(read(model).get(id), item)) change(model).set(id, item)
    }
    const tx: Transaction = {
      all: <T>(model: ModelClass<T>) => read(model) as ReadonlyMap<number, T>,
      put(model, items) {
        for (const item of items) put(model, recordId(model, item), item)
      },
      merge<T>(model: ModelClass<T>, items: readonly T[], replaces: (stored: T) => boolean = () => true) {
        const ids = new Set<number>()
        for (const item of items) {
          const id = recordId(model, item)
          ids.add(id)
          put(model, id, merged(model, item, read(model).get(id) as T | undefined))
        }
        const gone = [...(read(model) as Map<number, T>)].filter(([id, stored]) => !ids.has(id) && replaces(stored))
        tx.remove(
          model,
          gone.map(([id]) => id),
        )
      },
      remove(model, ids) {
        for (const id of ids) if (read(model).has(id)) change(model).delete(id)
      },
    }
    return tx
  }
}

function merged<T>(model: ModelClass<T>, item: T, stored: T | undefined): T {
  if (!stored) return item
  const values = { ...(item as Record<string, unknown>) }
  const old = stored as Record<string, unknown>
  for (const [key, field] of Object.entries(model.fields)) if (field.local) values[key] = old[key]
  for (const key of model.stored?.fill ?? []) values[key] ??= old[key]
  return new model(values)
}

function evaluate<T>(all: T[], { where, sort, limit }: Query<T>) {
  const found = where ? all.filter(where) : all
  if (sort)
    found.sort((a, b) => {
      for (const [key, order] of sort) {
        const [first, second] = order === 'asc' ? [a[key], b[key]] : [b[key], a[key]]
        if (first < second) return -1
        if (first > second) return 1
      }
      return 0
    })
  return limit === undefined ? found : found.slice(0, limit)
}

async function open(text: string | Promise<string>) {
  const [key, first] = await Promise.all([importKey(text), connect()])
  if (await provesKey(first, key)) return { db: first, key }
  log.severe('Database encryption key invalid, resetting database')
  first.close()
  await deleteDB(name)
  const db = await connect()
  await provesKey(db, key)
  return { db, key }
}

const connect = () =>
  openDB<CacheSchema>(name, 1, {
    upgrade: (db) => void db.createObjectStore('collections'),
    // A newer window upgrades or deletes the database: let go of it.
    blocking: (_current, _next, event) => (event.target as IDBDatabase).close(),
  })

async function importKey(text: string | Promise<string>) {
  const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(await text))
  return crypto.subtle.importKey('raw', hash, 'AES-GCM', false, ['encrypt', 'decrypt'])
}

async function provesKey(db: IDBPDatabase<CacheSchema>, key: CryptoKey) {
  const kept = await db.get('collections', keyTest)
  if (!kept) {
    await db.put('collections', await encrypt(key, 'device', keyTest), keyTest)
    return true
  }
  return decrypt(key, kept).then(
    (text) => text === keyTest,
    () => false,
  )
}

async function encrypt(key: CryptoKey, boundTo: BoundTo, text: string): Promise<Kept> {
  const nonce = crypto.getRandomValues(new Uint8Array(12))
  const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv: nonce }, key, new TextEncoder().encode(text))
  return { boundTo, nonce, data }
}

const decrypt = async (key: CryptoKey, { nonce, data }: Kept) =>
  new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv: nonce }, key, data))

const seal = (key: CryptoKey, model: ModelClass, records: Records) =>
  encrypt(key, model.stored!.boundTo, JSON.stringify([...records.values()].map((record) => model.store(record))))

async function unseal(key: CryptoKey, model: ModelClass, kept: Kept): Promise<Records> {
  const stored: unknown[] = JSON.parse(await decrypt(key, kept))
  return new Map(stored.map((record) => model.restore(record)).map((record) => [recordId(model, record), record]))
}
