import { defer, finalize, firstValueFrom, isObservable, type Observable, of, switchAll } from 'rxjs'
import { AppConfig } from '../configuration'
import { type Change, DatabaseService, type Transaction } from '../database/database'
import { DatabaseUpdateDatabaseModel, modelMark } from '../database/freshness'
import { type ModelClass, recordId, recordKey, same, stringHash } from '../database/model'
import { ModelRegistry } from '../database/modelRegistry'
import { isAffected } from '../database/scope'
import { logger } from '../device/logger'
import { ApiException, ApiNotFoundException, BadResponseException, NetworkBoundResourceCancelled } from '../errors'
import { services } from '../services'
import { ApiClient, type ApiResponse, type Call, isLimited, mostPages, readItem, readList, totalOf } from './apiClient'
import { isPlatformSince } from './endpoints'

export interface Resource<T, A = void> {
  /** What is stored, at once; a fetch runs behind it when that is too old. Waits only while nothing was ever stored. */
  watch(args: A): Observable<T>
  /** One value that is not too old: for decisions, such as whether a payment exists. */
  fresh(args: A): Promise<T>
  /** Fetches, whatever is stored. */
  refresh(args: A): Promise<void>
  /** Fetches only when what is stored is too old; says whether it was. */
  refreshIfOld(args: A): Promise<boolean>
  /** The next `watch` fetches again. */
  markStale(args: A): Promise<void>
  /**
   * After an accepted change: a failed look at its result is no failure of the change. It is only logged, and tried
   * again while anybody watches.
   */
  reread(args: A): Promise<void>
}

export interface ItemResource<T, K> extends Resource<T | null, K> {
  /** `known` is what the accepted change surely did: it shows at once, so that nobody is offered it again. */
  reread(key: K, known?: Partial<T>): Promise<void>
}

/** Which back end answers, at which path, and how its answer becomes what the record reads. */
export interface Source extends Call {
  /** The age in milliseconds after which stored data are fetched again. */
  timeToUpdate?: number
  /** The version of the platform that brought this call: an older one isn't asked and has nothing. */
  since?: string
  /** The error codes that say that there is nothing. */
  none?: readonly string[]
  /** What the query must say besides, where that has to be looked up first. */
  furtherQuery?(): Promise<Record<string, string>>
  /** Calls that `complete` will want to make: they are sent at the same time, as each answer takes a while to come. */
  beside?: readonly Call[]
  /** Begins to look up what `complete` will want besides, such as a setting, while the answer is on its way. */
  meanwhile?(ask: (call: Call) => Promise<unknown>): Promise<unknown>
  /**
   * Changes the answer before it is read, with what else it takes where one call doesn't tell all. null: there is nothing.
   * If it goes on without something that it has asked for, it runs once more when that is there.
   */
  complete?(answer: unknown, ask: Ask): unknown
}

/** For a further call, or for what another resource has. */
export type Ask = <T>(wanted: Call | Observable<T>) => Promise<T>

type Values = Record<string, unknown>

/** A source that is being asked. */
interface Asked extends Source {
  /** Adds what has come late: takes the records as they were read without it, and with it. */
  amend: (first: readonly unknown[], late: readonly unknown[]) => Promise<void>
}

/** The lists and items below serve most records; what they don't fit gives its own fetch. */
export interface Kind<T, A> {
  model: ModelClass
  source: (args: A) => Source
  /** Names the data among others of the model: one fetch and one freshness for each. */
  key: (args: A) => string
  /** Fetches, and gives the change that saves the answer; `turn` is its place among all fetches. */
  fetch: (source: Asked, args: A, insists: boolean) => Promise<(tx: Transaction, turn: number) => void>
  stored: (args: A) => Observable<T>
  /** Whether there is something to show before this was ever fetched. */
  known?: (args: A) => Promise<boolean>
}

/** Part of a collection, such as the attributes of one domain. The rest stays when its list is saved. */
export interface Part<T, A> {
  key: (args: A) => string
  holds: (item: T, args: A) => boolean
  /** A record that was fetched by itself and isn't too old stays too, though the list no longer has it. */
  keepsFresh?: boolean
  /** The back end may leave some out: what its answer lacks stays. */
  isPartial?: boolean
  /**
   * The newest come first, and the others hardly ever change: the first page will do, as long as the others are stored.
   * They are fetched again once a day, and when somebody insists.
   */
  newestFirst?: boolean
}

const log = logger('NetworkBoundResource')

/** A list that the back end gives whole: what it no longer has goes from the database too. */
export const listResource = <T, A = void>(
  model: ModelClass<T>,
  source: (args: A) => Source,
  {
    key = () => '',
    holds = () => true,
    keepsFresh = false,
    isPartial = false,
    newestFirst = false,
  }: Partial<Part<T, A>> = {},
): Resource<readonly T[], A> =>
  networkBoundResource({
    model,
    source,
    key,
    async fetch(call, args, insists) {
      const whole = key(args) + wholeList
      let isWhole = !isPartial
      const isEnough = async (first: ApiResponse) => {
        const update = await services.get(DatabaseService).loadUpdateRecord(model, whole)
        const isRecent = !!update && !isOld(update, { timeToUpdate: day })
        const stored = await services.get(DatabaseService).getByQuery(model, { where: (item) => holds(item, args) })
        isWhole = !isRecent || !holdsRest(model, first, stored)
        return !isWhole
      }
      const items = await ask(newestFirst && !insists ? { ...call, isEnough } : call, (answer) =>
        readList(model, answer),
      )
      return (tx, turn) => {
        const markOfRecord = (record: T) => modelMark(model, String(recordKey(model, record)))
        // Fetched by itself after this list was asked for: what the list says of it is older.
        const isNewer = (record: T) => isSuperseded(markOfRecord(record), turn)
        const updates = keepsFresh ? tx.all(DatabaseUpdateDatabaseModel) : new Map()
        const isFresh = (stored: T) => {
          const update = updates.get(stringHash(markOfRecord(stored)))
          return !!update && !isOld(update, call)
        }
        const isDropped = (stored: T) => isWhole && holds(stored, args) && !isFresh(stored) && !isNewer(stored)
        tx.merge(
          model,
          items.filter((item) => !isNewer(item)),
          isDropped,
        )
        if (newestFirst && isWhole) tx.put(DatabaseUpdateDatabaseModel, [markOf(model, whole)])
      }
    },
    stored: (args) => services.get(DatabaseService).watchQuery(model, { where: (item) => holds(item, args) }),
  })

/**
 * One record by its id or its code, or the only one of its kind. One that the back end no longer has is removed. A list
 * knows less of it, but enough to begin with, unless `isEnough` says otherwise.
 */
export function itemResource<T, K extends number | string | void = number>(
  model: ModelClass<T>,
  source: (key: K) => Source,
  isEnough: (listed: T) => boolean = () => true,
): ItemResource<T, K> {
  const database = () => services.get(DatabaseService)
  // It lies under what was asked for, whatever it calls itself, and if it doesn't.
  const named = (key: K) => key !== undefined && { [String(model.stored?.id)]: key }
  const resource = networkBoundResource<T | null, K>({
    model,
    source,
    key: (key) => String(key ?? ''),
    async fetch(call, key) {
      const read = (answer: unknown) => [new model({ ...readItem(model, answer), ...named(key), detailsLoaded: true })]
      const none = ['NOT_FOUND', 'Specified item does not exist!']
      const found = await ask({ none, ...call }, read, { mayBeEmpty: true })
      return (tx) => (found.length ? tx.put(model, found) : tx.remove(model, [idOf(key)]))
    },
    stored: (key) => database().watchById(model, idOf(key)),
    async known(key) {
      const listed = await database().getById(model, idOf(key))
      return listed !== null && isEnough(listed)
    },
  })
  return {
    ...resource,
    async reread(key, known) {
      if (known) await know(model, key, known)
      await resource.reread(key)
    },
  }
}

const day = 24 * 60 * 60 * 1000

/** Ends the mark of when all pages of a list came. */
const wholeList = ' whole'

/** Whether all that follows the first page of a list is stored already, or all that `ApiClient` would fetch of it. */
function holdsRest<T>(model: ModelClass<T>, first: ApiResponse, stored: readonly T[]) {
  const page = readList(model, first.data)
  const known = new Set([...stored, ...page].map((item) => recordId(model, item))).size
  const most = page.length * mostPages
  const total = totalOf(first)
  return !isLimited(first) && (known === total || (total > most && known >= most))
}

const markOf = (model: ModelClass, key: string, forced = false) =>
  new DatabaseUpdateDatabaseModel({ modelMark: modelMark(model, key), date: new Date(), forced })

function isOld({ date, forced }: DatabaseUpdateDatabaseModel, { timeToUpdate }: Pick<Source, 'timeToUpdate'>) {
  if (forced || !date) return true
  const age = Date.now() - date.getTime()
  // From the future: the phone's clock was ahead when it was stored.
  return age < 0 || age > (timeToUpdate ?? services.get(AppConfig).resourceRefreshInterval)
}

let cancellation = new AbortController()
const saving = new Set<Promise<unknown>>()
/** How many fetches have begun. */
let fetches = 0
/** Which fetch brought what is stored, by its mark: one that began before it has nothing newer, however late it answers. */
const newest = new Map<string, number>()
const isSuperseded = (mark: string, turn: number) => turn < (newest.get(mark) ?? 0)
const changes = new Map<string, number>()
/** The member has changed something of this model: an answer that was asked for before would undo it on the screen. */
export const countChange = (model: ModelClass) => changes.set(model.modelName, (changes.get(model.modelName) ?? 0) + 1)

const idOf = (key: number | string | void) => (typeof key === 'string' ? stringHash(key) : (key ?? 0))

/** Shows what an accepted change surely did to a record, by its id or its code. */
export function know<T>(model: ModelClass<T>, key: number | string | void, done: Partial<T>) {
  countChange(model)
  return services.get(DatabaseService).write([model], (tx) => {
    const stored = tx.all(model).get(idOf(key))
    if (stored) tx.put(model, [new model({ ...stored, ...done })])
  })
}

/** The next look at any of these, or at anything, fetches again. */
export const markModelsStale = (models?: readonly ModelClass[]) =>
  services.get(DatabaseService).write([DatabaseUpdateDatabaseModel], (tx) => {
    const names = models?.map((model) => modelMark(model))
    const marks = [...tx.all(DatabaseUpdateDatabaseModel).values()]
    const stale = marks.filter(
      ({ modelMark: mark }) => !names || names.some((name) => mark.startsWith(name) && !mark.endsWith(wholeList)),
    )
    tx.put(
      DatabaseUpdateDatabaseModel,
      stale.map((mark) => new DatabaseUpdateDatabaseModel({ ...mark, forced: true })),
    )
  })

/** Ends all fetches and waits for saves that have begun: what is cleared afterwards stays empty. */
export async function cancelAllResources() {
  const running = cancellation
  cancellation = new AbortController()
  running.abort()
  await Promise.allSettled(saving)
}

/** Clears what was fetched for another member, programme, project or language. */
export async function forgetData(change: Change) {
  await cancelAllResources()
  await services.get(DatabaseService).clear(change)
  logger('AppResetService').fine(`App reset ${change} related data completed`)
}

/** The same member is back: what is his may have changed since his session ended. */
export const markMemberStale = () =>
  markModelsStale(services.get(ModelRegistry).stored.filter(({ stored }) => isAffected('member', stored?.boundTo)))

export function networkBoundResource<T, A>({ model, source, key, fetch, stored, known }: Kind<T, A>): Resource<T, A> {
  const name = model.modelName
  const running = new Map<string, { done: Promise<void>; signal: AbortSignal }>()
  const watchers = new Map<string, number>()
  const database = () => services.get(DatabaseService)
  const lastUpdate = (args: A) => database().loadUpdateRecord(model, key(args))
  const mark = (args: A, forced: boolean) => markOf(model, key(args), forced)

  const fetchAndSave = async (args: A, insists: boolean): Promise<void> => {
    const { signal } = cancellation
    const before = changes.get(name)
    const at = modelMark(model, key(args))
    const turn = ++fetches
    const save = <R>(action: (tx: Transaction) => R) => {
      const saved = database().write([model, DatabaseUpdateDatabaseModel], (tx) => {
        signal.throwIfAborted()
        return action(tx)
      })
      saving.add(saved)
      return saved.finally(() => saving.delete(saved))
    }
    const amend: Asked['amend'] = (first, late) =>
      save((tx) => {
        if (newest.get(at) !== turn) return
        const isChanged = changes.get(name) !== before
        const earlier = new Map(first.map((record) => [recordId(model, record), record as Values]))
        const amended = late.flatMap((record) => {
          const id = recordId(model, record)
          const old = earlier.get(id)
          const stored = tx.all(model).get(id) as Values | undefined
          if (!old || !stored || isSuperseded(modelMark(model, String(recordKey(model, record))), turn)) return []
          const news = Object.entries(record as Values).filter(
            // What the member has changed since stays.
            ([field, value]) => !same(value, old[field]) && (!isChanged || same(stored[field], old[field])),
          )
          return news.length ? [new model({ ...stored, ...Object.fromEntries(news) })] : []
        })
        tx.put(model, amended)
      })
    try {
      const change = await fetch({ ...source(args), signal, amend }, args, insists)
      const isDone = await save((tx) => {
        if (isSuperseded(at, turn)) return true
        if (changes.get(name) !== before) return false
        newest.set(at, turn)
        change(tx, turn)
        tx.put(DatabaseUpdateDatabaseModel, [mark(args, false)])
        return true
      })
      if (isDone) return
    } catch (error) {
      throw signal.aborted ? new NetworkBoundResourceCancelled(name) : error
    }
    return fetchAndSave(args, insists)
  }

  const refresh = (args: A, insists = false) => {
    const at = key(args)
    const started = { done: fetchAndSave(args, insists), signal: cancellation.signal }
    running.set(at, started)
    const end = () => void (running.get(at) === started && running.delete(at))
    started.done.then(end, end)
    return started.done
  }

  const join = (args: A) => {
    const joined = running.get(key(args))
    return joined && !joined.signal.aborted ? joined.done : refresh(args)
  }

  const refreshIfOld = async (args: A) => {
    const update = await lastUpdate(args)
    const old = !update || isOld(update, source(args))
    if (old) await join(args)
    return old
  }

  const markStale = (args: A) =>
    database().write([DatabaseUpdateDatabaseModel], (tx) => {
      // What was never fetched has no mark: with one, a look at it would take it for known.
      const wasFetched = tx.all(DatabaseUpdateDatabaseModel).has(stringHash(modelMark(model, key(args))))
      if (wasFetched) tx.put(DatabaseUpdateDatabaseModel, [mark(args, true)])
    })

  const failed = (error: unknown) => {
    if (!(error instanceof NetworkBoundResourceCancelled)) log.severe(`Fetch resource ${name} error`, error)
  }

  const rereadLater = (args: A, wait: number) =>
    setTimeout(() => {
      if (!watchers.get(key(args))) return
      join(args).catch((error) => {
        failed(error)
        if (!(error instanceof NetworkBoundResourceCancelled)) rereadLater(args, Math.min(wait * 2, 60_000))
      })
    }, wait)

  return {
    watch(args) {
      const count = (by: number) => watchers.set(key(args), (watchers.get(key(args)) ?? 0) + by)
      const show = (update: DatabaseUpdateDatabaseModel | null) => {
        if (!update || isOld(update, source(args))) join(args).catch(failed)
        return stored(args)
      }
      const wait = async () => {
        const update = await lastUpdate(args)
        if (update || (await known?.(args))) return show(update)
        await join(args)
        return stored(args)
      }
      return defer(() => {
        count(1)
        // What has been read before shows in the first look.
        const update = database().knownUpdateRecord(model, key(args))
        return update ? of(show(update)) : wait()
      }).pipe(
        switchAll(),
        finalize(() => count(-1)),
      )
    },
    async fresh(args) {
      await refreshIfOld(args)
      return firstValueFrom(stored(args))
    },
    refresh: (args) => refresh(args, true),
    refreshIfOld,
    markStale,
    async reread(args) {
      countChange(model)
      try {
        await refresh(args)
      } catch (error) {
        failed(error)
        if (error instanceof NetworkBoundResourceCancelled) return
        await markStale(args).catch(failed)
        rereadLater(args, 5000)
      }
    },
  }
}

/** undefined: there is none. For what a record needs besides, if it exists. */
export const ifFound = <T>(answer: Promise<T>): Promise<T | undefined> =>
  answer.catch((error) => {
    if (error instanceof ApiNotFoundException) return undefined
    throw error
  })

/** What `read` makes of the answer; nothing when there is none. */
async function ask<T>(
  { since, none, furtherQuery, complete, beside = [], meanwhile, amend, ...call }: Asked,
  read: (answer: unknown) => readonly T[],
  { mayBeEmpty = false } = {},
): Promise<readonly T[]> {
  if (since && !isPlatformSince(since)) return []
  const client = services.get(ApiClient)
  const further = async (next: Call) => (await client.request({ signal: call.signal, ...next })).data
  try {
    const sent = new Map(beside.map((next) => [JSON.stringify(next), further(next)]))
    // Whoever asks for it hears of its failure.
    for (const answer of [...sent.values(), meanwhile?.(further)]) answer?.catch(() => undefined)
    const query = { ...call.query, ...(await furtherQuery?.()) }
    const found = await client.request({ ...call, query }).catch((error) => {
      if (error instanceof ApiException && none?.includes(error.code)) return undefined
      throw error
    })
    // Asked for one thing, a back end may also say so that it has none.
    if (!found || (mayBeEmpty && found.status === 204)) return []
    const awaited = new Set<Promise<unknown>>()
    const askOnce = (call: Call) => {
      const text = JSON.stringify(call)
      const answer = sent.get(text) ?? further(call)
      sent.set(text, answer)
      return answer
    }
    const askFor: Ask = <R>(wanted: Call | Observable<R>) => {
      const answer = isObservable(wanted) ? firstValueFrom(wanted) : (askOnce(wanted) as Promise<R>)
      awaited.add(answer)
      const end = () => awaited.delete(answer)
      answer.then(end, end)
      return answer
    }
    const whole = async () => {
      const data = complete ? ((await complete(found.data, askFor)) ?? undefined) : found.data
      return data === undefined ? [] : read(data)
    }
    const first = await whole()
    const addLate = async () => {
      const answers = await Promise.allSettled(awaited)
      const hasCome = answers.some(({ status }) => status === 'fulfilled')
      if (hasCome && !call.signal?.aborted) await amend(first, await whole())
    }
    if (awaited.size) addLate().catch((error) => log.info(`Nothing is added to ${call.path}: ${error}`))
    return first
  } catch (error) {
    // It found another shape than it was written for.
    if (error instanceof TypeError)
      throw new BadResponseException(`No answer as expected: ${call.path}`, { cause: error })
    throw error
  }
}
