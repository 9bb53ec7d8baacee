import type { DatabaseQuery } from '../../database/query'
import { route } from '../../navigation/route'

/** One thing by which a list can be narrowed or sorted, such as its date. */
export interface ListFilterSection {
  name: string
  /** What the member has chosen; nothing while it leaves the list as it is. */
  query?: DatabaseQuery
}

export interface ListFilter {
  name: string
  /** Holds whatever the member chooses. */
  baseQuery?: DatabaseQuery
  sections: readonly ListFilterSection[]
  /** How many records a choice would leave. */
  count?: (query: DatabaseQuery) => Promise<number | null>
}

/** Answers the sections as the member wants them; nothing when he goes back without a change. */
export const filter = route<{ filter: ListFilter }, readonly ListFilterSection[]>('filter')
