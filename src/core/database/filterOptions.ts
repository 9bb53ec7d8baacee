import { distinctUntilChanged, map, type Observable, switchMap } from 'rxjs'
import { same } from './model'
import { anyOf, type DatabaseQuery } from './query'

/** What a member can narrow a list to. */
export interface FilterOption {
  /** The code by which the filter finds it. */
  value: string
  label: string
  selected: boolean
}

interface Source<T, O> {
  /** What the list shows. */
  items: Observable<readonly T[]>
  codesOf: (item: T) => readonly (string | null)[]
  /** The entries that can be offered, such as partners; the query asks for those that occur. */
  entries: (query: DatabaseQuery) => Observable<readonly O[]>
}

/** Offers only what occurs in the list, by name, and follows it. */
export const watchOptions = <T, O extends { code: string; name: string | null }>({
  items,
  codesOf,
  entries,
}: Source<T, O>) =>
  items.pipe(
    map((all) => [...new Set(all.flatMap(codesOf).filter((code) => code !== null))]),
    distinctUntilChanged((a, b) => same(a, b)),
    switchMap((codes) => entries({ filter: anyOf('code', codes), sort: [['name', 'asc']] })),
    map((found) => found.map(({ code, name }): FilterOption => ({ value: code, label: name ?? '', selected: false }))),
  )
