import type { ReactNode } from 'react'
import { combine, type DatabaseQuery } from '../../database/query'
import { route } from '../../navigation/route'

/** One thing by which a list can be narrowed or sorted, such as its date. A choice makes a new one. */
export interface ListFilterSection {
  name: string
  /** What the member has chosen; nothing while it leaves the list as it is. */
  readonly query?: DatabaseQuery
  /** Lets the member choose. */
  view: (change: (section: ListFilterSection) => void) => ReactNode
  /** The same before anybody has chosen. */
  reset: () => ListFilterSection
}

export interface ListFilter {
  name: string
  /** Holds whatever the member chooses. */
  baseQuery?: DatabaseQuery
  sections: readonly ListFilterSection[]
  /** How many records a choice would leave. */
  count?: (query: DatabaseQuery, sections: readonly ListFilterSection[]) => Promise<number | null>
}

/** Answers the sections as the member wants them; nothing when he goes back without a change. */
export const filter = route<{ filter: ListFilter }, readonly ListFilterSection[]>('filter')

export const filterQuery = ({ baseQuery, sections }: Pick<ListFilter, 'baseQuery' | 'sections'>) =>
  combine(baseQuery, ...sections.map(({ query }) => query))

/** By how many things the list is narrowed; its order doesn't count. */
export const activeCount = ({ sections }: ListFilter) =>
  sections.filter(({ query }) => query?.filter || query?.where).length
