import { concat, debounceTime, defer, distinctUntilChanged, of, skip } from 'rxjs'
import type { Field } from './field'

/** What has been typed, each time the member pauses. Typing something and taking it back says nothing. */
export const settledText = (field: Field<string>, pause = 500) =>
  defer(() => concat(of(field.value), field.changes.pipe(skip(1), debounceTime(pause)))).pipe(
    distinctUntilChanged(),
    skip(1),
  )
