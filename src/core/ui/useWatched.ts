import { useEffect, useState } from 'react'
import type { Observable } from 'rxjs'

/** What a stream says, for as long as the view is there; undefined until it has said something. */
export function useWatched<T>(make: () => Observable<T>) {
  const [stream] = useState(make)
  const [value, setValue] = useState<T>()
  useEffect(() => {
    const watching = stream.subscribe(setValue)
    return () => watching.unsubscribe()
  }, [stream])
  return value
}
