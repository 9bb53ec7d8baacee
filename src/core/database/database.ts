import { type Observable, ReplaySubject, Subject } from 'rxjs'
import type { DatabaseUpdateDatabaseModel } from './freshness'
import type { BoundTo, ModelClass } from './model'
import type { DatabaseQuery } from './query'

/** Reads see the writes before them; nothing is awaited inside, and all of it lands or nothing. */
export interface Transaction {
  all<T>(model: ModelClass<T>): ReadonlyMap<number, T>
  /** Stores the records as they came. */
  put<T>(model: ModelClass<T>, items: readonly T[]): void
  /** Stores a list's answer: keeps what only the stored copy knows, removes what `replaces` covers and the list lacks. */
  merge<T>(model: ModelClass<T>, items: readonly T[], replaces?: (stored: T) => boolean): void
  /** Their freshness records go too. */
  remove<T>(model: ModelClass<T>, ids: readonly number[]): void
}

/** `login`: a guest logs in, and his choices stay. `everything`: the member starts anew. */
export type Change = BoundTo | 'login' | 'everything'

/** What is being cleared, for whoever keeps more of it outside the database. */
export const clearing = new Subject<Change>()

/** Once the device has no more room: what comes now is there until the app ends. */
export const diskFull = new ReplaySubject<void>(1)

export abstract class DatabaseService {
  /**
   * Calls made from now on wait until the database is open. When it was written with another key, it starts empty with
   * the one that `renewKey` makes; without that, it stays closed.
   */
  abstract init(key: string | Promise<string>, renewKey?: () => Promise<string>): Promise<void>
  /** Deletes everything; `init` then opens an empty database. */
  abstract reset(): Promise<void>
  /** The page stays responsive however long the lists are. */
  abstract write<R>(models: readonly ModelClass[], action: (tx: Transaction) => R): Promise<R>
  /** Whatever another window has written is read anew from now on: reads alone don't notice it. */
  abstract catchUp(): Promise<void>
  abstract getById<T>(model: ModelClass<T>, id: number): Promise<T | null>
  abstract getByQuery<T>(model: ModelClass<T>, query?: DatabaseQuery<T>): Promise<readonly T[]>
  abstract countQuery<T>(model: ModelClass<T>, query?: DatabaseQuery<T>): Promise<number>
  /** When the resource that the key names was last saved; null when it has to be fetched before it is shown. */
  abstract loadUpdateRecord(model: ModelClass, key?: string): Promise<DatabaseUpdateDatabaseModel | null>
  /** The same at once; undefined as long as it isn't in memory, with what it is about. */
  abstract knownUpdateRecord(model: ModelClass, key?: string): DatabaseUpdateDatabaseModel | null | undefined
  /** What is there at once, then each change. */
  abstract watchById<T>(model: ModelClass<T>, id: number): Observable<T | null>
  abstract watchQuery<T>(model: ModelClass<T>, query?: DatabaseQuery<T>): Observable<readonly T[]>
  /** Clears what depends on that which changed. */
  abstract clear(change: Change): Promise<void>
}
