import { distinctUntilChanged, filter, map, of, Subject, startWith, switchMap } from 'rxjs'
import { logger } from '../device/logger'
import { inTurn } from '../inTurn'
import { BackgroundStore, WorkerMissing } from './backgroundStore'
import { Collection, UnreadableCollection } from './collection'
import { type Change, clearing, DatabaseService, diskFull, type Transaction } from './database'
import { ChangedElsewhere, type CollectionChange, EncryptedStore } from './encryptedStore'
import { DatabaseException, databaseException, isDiskFull } from './errors'
import { DatabaseUpdateDatabaseModel, modelMark } from './freshness'
import { type ModelClass, same, stringHash } from './model'
import type { ModelRegistry } from './modelRegistry'
import { openStore } from './openStore'
import { Pause } from './pause'
import { type DatabaseQuery, evaluate, queryText } from './query'
import { scopeOf } from './scope'
import { Stage } from './stage'

const month = 30 * 24 * 60 * 60 * 1000
const log = logger('DatabaseService')

/** Collections become plain objects in memory when they are first used; on disk they lie encrypted. */
export class IndexedDatabase extends DatabaseService {
  readonly #registry: ModelRegistry
  #opening: Promise<EncryptedStore> | undefined
  #collections = new Map<ModelClass, Promise<Collection>>()
  /** Those that have been read: who watches them waits for nothing. */
  readonly #loaded = new WeakMap<Promise<Collection>, Collection>()
  /** Counts what replaces collections in memory. */
  #version = 0
  #background: BackgroundStore | undefined
  /** What the disk had no room for. */
  readonly #refused = new Set<ModelClass>()
  /** What has changed; null for all. */
  readonly #changes = new Subject<ReadonlySet<ModelClass> | null>()
  /** Writes run one after another, each on what the one before has left. */
  readonly #inTurn = inTurn()

  constructor(registry: ModelRegistry) {
    super()
    this.#registry = registry
  }

  async init(key: string | Promise<string>, renewKey?: () => Promise<string>) {
    if (this.#opening) return void (await this.#opening)
    const opening = openStore(key, renewKey)
    this.#opening = opening
    try {
      const store = await opening
      store.background = () => this.#worker(store)
    } catch (error) {
      // The next call opens anew: a failed opening must not last until the app is ended.
      if (this.#opening === opening) this.#opening = undefined
      log.severe('Database initialize error', error)
      throw databaseException(error)
    }
    log.fine('Database initialized')
    this.#removeOldMarks().catch((error) => log.severe('Delete old models updates error', error))
  }

  reset() {
    log.warning('Resetting database')
    return logged('Database reset', () =>
      this.#inTurn(async () => {
        const store = await this.#opening?.catch(() => undefined)
        this.#opening = undefined
        this.#stopWorker(store)
        await store?.close()
        await EncryptedStore.delete()
        this.#version++
        this.#collections.clear()
        this.#refused.clear()
      }),
    )
  }

  write<R>(models: readonly ModelClass[], action: (tx: Transaction) => R) {
    return logged(`Write ${models.map(({ modelName }) => modelName).join(', ')}`, () =>
      this.#inTurn(() => this.#transact(models, action)),
    )
  }

  catchUp() {
    return this.#inTurn(async () => {
      const store = await this.#store()
      if (store.mark !== undefined && (await store.lastCommit()) !== store.mark) this.#forget(store)
    })
  }

  getById<T>(model: ModelClass<T>, id: number) {
    return logged(`Get ${model.modelName} object with id: ${id}`, async () => {
      const { records } = await this.#collection(model)
      return (records.get(id) as T | undefined) ?? null
    })
  }

  getByQuery<T>(model: ModelClass<T>, query?: DatabaseQuery<T>) {
    return logged(`Get ${model.modelName} objects with query: ${query ? queryText(query) : null}`, async () => {
      const { list } = await this.#collection(model)
      return evaluate(model, list as readonly T[], query)
    })
  }

  async countQuery<T>(model: ModelClass<T>, query?: DatabaseQuery<T>) {
    return (await this.getByQuery(model, query)).length
  }

  async loadUpdateRecord(model: ModelClass, key?: string) {
    // A collection that turns out to be unreadable loses its marks.
    await this.#collection(model)
    return this.getById(DatabaseUpdateDatabaseModel, stringHash(modelMark(model, key)))
  }

  knownUpdateRecord(model: ModelClass, key?: string) {
    const marks = this.#inMemory(model) && this.#inMemory(DatabaseUpdateDatabaseModel)
    if (!marks) return undefined
    return (marks.records.get(stringHash(modelMark(model, key))) as DatabaseUpdateDatabaseModel | undefined) ?? null
  }

  watchById<T>(model: ModelClass<T>, id: number) {
    return this.#watch(model, ({ records }) => (records.get(id) as T | undefined) ?? null).pipe(
      distinctUntilChanged((a, b) => same(a, b)),
    )
  }

  watchQuery<T>(model: ModelClass<T>, query?: DatabaseQuery<T>) {
    return this.#watch(model, ({ list }) => evaluate(model, list as readonly T[], query)).pipe(
      distinctUntilChanged((a, b) => same(a, b)),
    )
  }

  clear(change: Change) {
    clearing.next(change)
    const { gone, kept } = scopeOf(change, this.#registry.stored)
    const action = (tx: Transaction) => {
      for (const model of kept) {
        const nothing = Object.fromEntries((model.stored?.ofMember ?? []).map((field) => [field, undefined]))
        tx.put(
          model,
          [...tx.all(model).values()].map((record) => new model({ ...(record as object), ...nothing })),
        )
      }
      if (!gone.includes(DatabaseUpdateDatabaseModel))
        removeMarks(tx, [...gone, ...kept.filter(({ stored }) => stored?.ofGuest)])
    }
    return logged(`Clear what depends on: ${change}`, () => this.#inTurn(() => this.#transact(kept, action, gone)))
  }

  #removeOldMarks() {
    const before = new Date(Date.now() - month)
    return this.write([DatabaseUpdateDatabaseModel], (tx) => {
      const old = [...tx.all(DatabaseUpdateDatabaseModel)].filter(([, { date }]) => date && date < before)
      tx.remove(
        DatabaseUpdateDatabaseModel,
        old.map(([id]) => id),
      )
      if (old.length) log.fine(`Deleted old models updates before ${before.toISOString()}`)
    })
  }

  async #transact<R>(
    models: readonly ModelClass[],
    action: (tx: Transaction) => R,
    gone: readonly ModelClass[] = [],
  ): Promise<R> {
    const store = await this.#store()
    const pause = new Pause()
    const used = [...models, DatabaseUpdateDatabaseModel].filter((model) => !gone.includes(model))
    const loaded = await this.#together(used)
    const { mark } = store
    const stage = new Stage(loaded)
    const result = action(stage)
    await stage.finish(pause)
    if (!stage.staged.size && !gone.length) return result

    const staged = [...stage.staged.keys()]
    const isRefused = (model: ModelClass) => this.#refused.has(model)
    let changed: ReadonlyMap<ModelClass, Collection>
    try {
      const inMemoryAlone = !gone.length && staged.some(isRefused)
      changed = inMemoryAlone ? stay(stage, loaded) : await this.#save(store, mark, stage, loaded, gone, pause)
    } catch (error) {
      if (error instanceof WorkerMissing) this.#stopWorker(store)
      else if (error instanceof ChangedElsewhere) this.#forget(store)
      else if (!isDiskFull(error) || staged.every(isRefused)) throw error
      else await this.#refuse(staged, gone)
      return this.#transact(models, action, gone)
    }
    // Changes reach memory, and so the watchers, only when the disk has them.
    this.#version++
    for (const [model, collection] of changed) {
      const loading = Promise.resolve(collection)
      this.#loaded.set(loading, collection)
      this.#collections.set(model, loading)
    }
    for (const model of gone) this.#collections.delete(model)
    this.#changes.next(new Set([...changed.keys(), ...gone]))
    return result
  }

  async #save(
    store: EncryptedStore,
    mark: string | null | undefined,
    { staged }: Stage,
    loaded: ReadonlyMap<ModelClass, Collection>,
    gone: readonly ModelClass[],
    pause: Pause,
  ) {
    // Single changes to a long list can reach many of its batches.
    const isLarge = [...staged.values()].some(({ ids, records }) => ids.size > 200 || records.size > 1000)
    const writer = isLarge && store.background ? this.#worker(store) : store
    const changes: CollectionChange[] = gone.map(({ modelName }) => ({ collection: modelName }))
    const changed = new Map<ModelClass, Collection>()
    for (const [model, { records, ids }] of staged) {
      const before = loaded.get(model)!
      if (this.#refused.has(model)) {
        // What is there now must go too: it may be another member's.
        changes.push({ collection: model.modelName })
        changed.set(model, before.with(records))
        continue
      }
      const kept = model === DatabaseUpdateDatabaseModel ? this.#honest(before, records) : records
      const { change, collection } = await before.changed(kept, ids, writer, pause)
      changes.push(change)
      changed.set(model, kept === records ? collection : collection.with(records))
    }
    store.mark = await writer.commit(changes, mark)
    for (const model of gone) this.#refused.delete(model)
    return changed
  }

  /** The disk has no room for them: until the app starts anew they stay in memory, with all that is saved with them. */
  async #refuse(staged: readonly ModelClass[], gone: readonly ModelClass[]) {
    log.severe(`No room left for ${staged.map(({ modelName }) => modelName).join(', ')}`)
    if (!this.#refused.size) diskFull.next()
    const lists = staged.filter((model) => model !== DatabaseUpdateDatabaseModel)
    for (const model of lists.length && !gone.length ? lists : staged) this.#refused.add(model)
    // What the disk holds of them is old from now on.
    if (lists.length && !gone.length)
      await this.#transact([], (tx) => {
        const marks = [...tx.all(DatabaseUpdateDatabaseModel).values()].filter((mark) => this.#isRefused(mark))
        tx.put(
          DatabaseUpdateDatabaseModel,
          marks.map((mark) => new DatabaseUpdateDatabaseModel({ ...mark, forced: true })),
        )
      })
  }

  /** The marks as the disk may have them: what it lacks must be fetched anew. */
  #honest(before: Collection, marks: Collection['records']) {
    if (!this.#refused.size) return marks
    const honest = new Map<number, unknown>()
    for (const [id, mark] of marks as ReadonlyMap<number, DatabaseUpdateDatabaseModel>)
      if (!this.#isRefused(mark)) honest.set(id, mark)
      else if (before.isOnDisk(id)) honest.set(id, new DatabaseUpdateDatabaseModel({ ...mark, forced: true }))
    return honest
  }

  #isRefused({ modelMark }: DatabaseUpdateDatabaseModel) {
    return [...this.#refused].some(({ modelName }) => modelName === markedModel(modelMark))
  }

  #worker(store: EncryptedStore) {
    this.#background ??= new BackgroundStore(store.key)
    return this.#background
  }

  #stopWorker(store: EncryptedStore | undefined) {
    this.#background?.stop()
    this.#background = undefined
    if (store) store.background = undefined
  }

  #store() {
    if (!this.#opening) throw new DatabaseException('Database is not initialized!')
    return this.#opening
  }

  /** All as they were at one moment. */
  async #together(models: readonly ModelClass[]): Promise<ReadonlyMap<ModelClass, Collection>> {
    const version = this.#version
    const loaded = new Map<ModelClass, Collection>()
    for (const model of models) loaded.set(model, await this.#collection(model))
    return version === this.#version ? loaded : this.#together(models)
  }

  /** As it is when this returns: what was cleared while it was read isn't brought back. */
  async #collection(model: ModelClass): Promise<Collection> {
    // After a log-out the next member would find what is in it.
    if (!this.#registry.has(model)) throw new DatabaseException(`No module lists ${model.modelName} in its models`)
    const store = await this.#store()
    const loading = this.#collections.get(model) ?? Collection.load(model, store, new Pause())
    this.#collections.set(model, loading)
    try {
      const loaded = await loading
      this.#loaded.set(loading, loaded)
      if (this.#collections.get(model) === loading) return loaded
    } catch (error) {
      // All who wait for it hear of it, and what one of them does wakes all who watch.
      const isFirst = this.#collections.get(model) === loading
      if (isFirst) this.#collections.delete(model)
      if (error instanceof WorkerMissing) this.#stopWorker(store)
      else if (error instanceof ChangedElsewhere) {
        if (isFirst) this.#forget(store)
      } else if (!(error instanceof UnreadableCollection)) throw error
      else if (isFirst) await this.#drop(model, error)
    }
    return this.#collection(model)
  }

  #inMemory(model: ModelClass) {
    const loading = this.#collections.get(model)
    return loading && this.#loaded.get(loading)
  }

  /** It is fetched anew, as if it had never been there. */
  async #drop(model: ModelClass, error: unknown) {
    log.severe(`${model.modelName} is deleted`, error)
    if (model === DatabaseUpdateDatabaseModel) await this.#transact([], () => undefined, [model])
    else await this.#transact([], (tx) => removeMarks(tx, [model]), [model])
  }

  /** Another window has written: all is read anew. */
  #forget(store: EncryptedStore) {
    this.#version++
    store.mark = undefined
    this.#collections.clear()
    this.#refused.clear()
    this.#changes.next(null)
  }

  #watch<R>(model: ModelClass, read: (collection: Collection) => R) {
    return this.#changes.pipe(
      filter((changed) => !changed || changed.has(model)),
      startWith(null),
      switchMap(() => {
        const collection = this.#inMemory(model)
        return collection ? of(collection) : this.#collection(model)
      }),
      map(read),
    )
  }
}

async function logged<R>(what: string, action: () => Promise<R>) {
  try {
    const result = await action()
    log.fine(what)
    return result
  } catch (error) {
    log.severe(`${what} error`, error)
    throw databaseException(error)
  }
}

/** Only the memory has them. */
const stay = ({ staged }: Stage, loaded: ReadonlyMap<ModelClass, Collection>): ReadonlyMap<ModelClass, Collection> =>
  new Map([...staged].map(([model, { records }]) => [model, loaded.get(model)!.with(records)]))

const markedModel = (mark: string) => mark.slice(0, mark.indexOf('-'))

function removeMarks(tx: Transaction, models: readonly ModelClass[]) {
  const names = new Set(models.map(({ modelName }) => modelName))
  const marks = [...tx.all(DatabaseUpdateDatabaseModel)]
  tx.remove(
    DatabaseUpdateDatabaseModel,
    marks.filter(([, { modelMark }]) => names.has(markedModel(modelMark))).map(([id]) => id),
  )
}
