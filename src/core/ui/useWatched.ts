import { useEffect, useState } from 'react'
import type { Observable } from 'rxjs'

/**
 * What a stream says, for as long as the view is there; undefined until it has said something. When it fails, what it said last
 * stays.
 */
export function useWatched<T>(make: () => Observable<T>) {
  const [stream] = useState(make)
  const [value, setValue] = useState<T>()
  useEffect(() => {
    const watching = stream.subscribe({ next: setValue, error: () => undefined })
    return () => watching.unsubscribe()
  }, [stream])
  return value
}
