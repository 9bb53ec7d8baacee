import type { Observable } from 'rxjs'
import type { BoundTo, ModelClass } from './model'

export interface Query<T> {
  where?: (item: T) => boolean
  sort?: readonly [keyof T & string, 'asc' | 'desc'][]
  limit?: number
}

/** Reads see the writes before them; nothing is awaited inside, and all of it lands or nothing. */
export interface Transaction {
  all<T>(model: ModelClass<T>): ReadonlyMap<number, T>
  /** Stores the records as they came. */
  put<T>(model: ModelClass<T>, items: readonly T[]): void
  /** Stores a list's answer: keeps what only the stored copy knows, removes what `replaces` covers and the list lacks. */
  merge<T>(model: ModelClass<T>, items: readonly T[], replaces?: (stored: T) => boolean): void
  remove<T>(model: ModelClass<T>, ids: readonly number[]): void
}

export abstract class DatabaseService {
  /** Calls made from now on wait until the database is open. */
  abstract init(key: string | Promise<string>): Promise<void>
  /** Deletes everything; `init` then opens an empty database. */
  abstract reset(): Promise<void>
  abstract write<R>(models: readonly ModelClass[], action: (tx: Transaction) => R): Promise<R>
  abstract getById<T>(model: ModelClass<T>, id: number): Promise<T | null>
  /** What is there at once, then each change. */
  abstract watchById<T>(model: ModelClass<T>, id: number): Observable<T | null>
  abstract watchQuery<T>(model: ModelClass<T>, query?: Query<T>): Observable<readonly T[]>
  abstract clear(boundTo: BoundTo): Promise<void>
}
