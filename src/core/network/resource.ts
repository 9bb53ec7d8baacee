import { defer, firstValueFrom, type Observable, switchAll } from 'rxjs'
import { AppConfig } from '../configuration'
import { DatabaseService, type Transaction } from '../database/database'
import { DatabaseUpdateDatabaseModel, modelMark } from '../database/freshness'
import { type ModelClass, stringHash } from '../database/model'
import { logger } from '../device/logger'
import { services } from '../services'
import { ApiClient, type Client } from './apiClient'

export interface Resource<T, A> {
  /** What is stored, at once; a fetch runs behind it when that is too old. Waits only while nothing was ever stored. */
  watch(args: A): Observable<T>
  /** One value that is not too old: for decisions, such as whether a payment exists. */
  fresh(args: A): Promise<T>
  /** Fetches, whatever is stored. */
  refresh(args: A): Promise<void>
  /** The next `watch` fetches again. */
  markStale(args: A): Promise<void>
  /** After an accepted change: a failed look at its result is no failure of the change. */
  reread(args: A): Promise<void>
}

export interface Source {
  client: Client
  path: string
  query?: Record<string, string>
  member?: boolean
  /** The age in milliseconds after which stored data are fetched again. */
  timeToUpdate?: number
}

interface Kind<T, A> {
  model: ModelClass
  source: (args: A) => Source
  key: (args: A) => string
  fetch: (source: Source, args: A) => Promise<(tx: Transaction) => void>
  stored: (args: A) => Observable<T>
}

const log = logger('NetworkBoundResource')

/** A list that the back end gives whole: what it no longer has goes from the database too. */
export const listResource = <T>(model: ModelClass<T>, source: () => Source) =>
  networkBoundResource<readonly T[], void>({
    model,
    source,
    key: () => '',
    async fetch(call) {
      const items = await services.get(ApiClient).getList(model, call)
      return (tx) => tx.merge(model, items)
    },
    stored: () => services.get(DatabaseService).watchQuery(model),
  })

/** One record by its id; one that the back end no longer has is removed. */
export const itemResource = <T>(model: ModelClass<T>, source: (id: number) => Source) =>
  networkBoundResource<T | null, number>({
    model,
    source,
    key: String,
    async fetch(call, id) {
      const item = await services.get(ApiClient).getJson(model, call)
      return (tx) => (item ? tx.put(model, [new model({ ...item, detailsLoaded: true })]) : tx.remove(model, [id]))
    },
    stored: (id) => services.get(DatabaseService).watchById(model, id),
  })

export function networkBoundResource<T, A>({ model, source, key, fetch, stored }: Kind<T, A>): Resource<T, A> {
  const running = new Map<string, Promise<void>>()
  const database = () => services.get(DatabaseService)
  const lastUpdate = (args: A) =>
    database().getById(DatabaseUpdateDatabaseModel, stringHash(modelMark(model, key(args))))
  const mark = (args: A, forced: boolean) =>
    new DatabaseUpdateDatabaseModel({ modelMark: modelMark(model, key(args)), date: new Date(), forced })

  const refresh = async (args: A) => {
    const save = await fetch(source(args), args)
    await database().write([model, DatabaseUpdateDatabaseModel], (tx) => {
      save(tx)
      tx.put(DatabaseUpdateDatabaseModel, [mark(args, false)])
    })
  }
  const join = (args: A) => {
    const at = key(args)
    const fetching = running.get(at) ?? refresh(args).finally(() => running.delete(at))
    running.set(at, fetching)
    return fetching
  }
  const isOld = ({ date, forced }: DatabaseUpdateDatabaseModel, { timeToUpdate }: Source) =>
    forced || !date || Date.now() - date.getTime() > (timeToUpdate ?? services.get(AppConfig).resourceRefreshInterval)

  const markStale = (args: A) =>
    database().write([DatabaseUpdateDatabaseModel], (tx) => tx.put(DatabaseUpdateDatabaseModel, [mark(args, true)]))

  return {
    watch: (args) =>
      defer(async () => {
        const update = await lastUpdate(args)
        if (!update) await join(args)
        else if (isOld(update, source(args)))
          join(args).catch((error) => log.severe(`Watch resource ${model.modelName} error`, error))
        return stored(args)
      }).pipe(switchAll()),
    async fresh(args) {
      const update = await lastUpdate(args)
      if (!update || isOld(update, source(args))) await join(args)
      return firstValueFrom(stored(args))
    },
    refresh,
    markStale,
    reread: (args) =>
      refresh(args).catch((error) => {
        log.severe(`Fetch resource ${model.modelName} error`, error)
        return markStale(args)
      }),
  }
}
