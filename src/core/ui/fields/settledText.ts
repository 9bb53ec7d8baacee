import { concat, debounce, defer, distinctUntilChanged, of, skip, timer } from 'rxjs'
import type { Field } from './field'

/** What has been typed, each time the member pauses, and at once when he clears it. Typing something and taking it back says nothing. */
export const settledText = (field: Field<string>) =>
  defer(() =>
    concat(
      of(field.value),
      field.changes.pipe(
        skip(1),
        debounce((text) => timer(text ? 500 : 0)),
      ),
    ),
  ).pipe(distinctUntilChanged(), skip(1))
