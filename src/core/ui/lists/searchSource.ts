import type { ReactNode } from 'react'
import type { Observable } from 'rxjs'
import { route } from '../../navigation/route'

/** Narrows a search without a word typed. */
export interface SearchTag {
  id: string
  name: string
}

/** What a feature tells the screen that searches its list. */
export interface SearchSource<Item = unknown> {
  /** Names the search and its history, such as "CouponsSearch". */
  key: string
  title: string
  tags(): Promise<readonly SearchTag[]>
  search(text: string, tags: readonly SearchTag[]): Observable<readonly Item[]>
  row(item: Item): ReactNode
  open(item: Item): void
  refresh(): Promise<unknown>
}

export const search = route<{ source: SearchSource }>('search')
