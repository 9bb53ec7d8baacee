import type { ReactNode } from 'react'
import { map, type Observable } from 'rxjs'
import type { AnalyticsItem } from '../../analytics'
import { foldText } from '../../database/searchText'
import { formatTimeAndDate } from '../../format/dates'
import { route } from '../../navigation/route'
import type { TextKey } from '../../translations/texts'

/** Narrows a search without a word typed. */
export interface SearchTag {
  code: string
}

/** A kind of thing that can be found, and where it leads. */
export interface Findable<Item = unknown> {
  /** Stands over what was found, where there are several kinds. */
  heading?: string
  /** All that fits, again whenever that changes. An empty text fits everything. */
  search(text: string, tags: readonly SearchTag[]): Observable<readonly Item[]>
  refresh(): Promise<unknown>
  id(item: Item): string | number
  /** What it is called while the member is still typing. */
  label(item: Item): string
  open(item: Item): unknown
  /** What analytics call the questions and errors that it leads to, where that isn't the screen. */
  about?: () => AnalyticsItem
}

/** What a feature tells the screen that searches its list. */
export interface SearchSource<Item = unknown> extends Findable<Item> {
  /** Names the search and its history, such as "CouponsSearch". */
  key: string
  title: TextKey
  tags?: () => Observable<readonly SearchTag[]>
  /** As it stands in the feature's own list; its tap opens it. */
  card(item: Item): ReactNode
}

export const search = route<{ source: SearchSource }>('search')

/** For a list in which many things are called the same. */
export const datedLabel = (name: string | null, date: Date | null) =>
  [name, date && formatTimeAndDate(date)].filter(Boolean).join(' ')

/** Whether a record fits the text, whatever its accents and capitals. */
export function fits(text: string) {
  const wanted = foldText(text)
  return ({ helperSearch }: { helperSearch: string | null }) => (helperSearch ?? '').includes(wanted)
}

/** Leaves those that fit the text. */
export const fitting = <T extends { helperSearch: string | null }>(text: string) =>
  map((all: readonly T[]) => all.filter(fits(text)))
