import { concat, map, of, startWith, switchMap } from 'rxjs'
import { whileWanted } from '../../whileWanted'
import type { Field } from '../fields/field'
import { settledText } from '../fields/settledText'

interface Searched<R> {
  searching: boolean
  /** null: nothing has been typed. While it searches, what was found before. */
  found: R | null
}

/** What fits the text that the member has typed, each time he pauses. A newer text ends the search of an older one. */
export function searched<R>(query: Field<string>, search: (text: string, signal: AbortSignal) => Promise<R>) {
  let found: R | null = null
  const ask = (text: string) => whileWanted((signal) => search(text, signal))
  const settle = (answer: R | null): Searched<R> => {
    found = answer
    return { searching: false, found }
  }
  return settledText(query).pipe(
    startWith(query.value),
    map((text) => text.trim()),
    switchMap((text) =>
      text ? concat(of({ searching: true, found }), ask(text).pipe(map(settle))) : of(settle(null)),
    ),
  )
}
