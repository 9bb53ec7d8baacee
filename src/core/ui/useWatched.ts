import { useContext, useEffect, useState } from 'react'
import { catchError, EMPTY, type Observable, switchMap } from 'rxjs'
import { visits } from '../device/lifecycle'
import { IsShown } from './screens/isShown'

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

/**
 * The same for a page that stays open for days: asked for anew when the member comes back to it or to the app, since it
 * may have grown old, or never have come. `make` is the same function each time.
 */
export function useFresh<T>(make: () => Observable<T>) {
  const isShown = useContext(IsShown)
  const [value, setValue] = useState<T>()
  useEffect(() => {
    if (!isShown) return
    const watching = visits()
      .pipe(switchMap(() => make().pipe(catchError(() => EMPTY))))
      .subscribe(setValue)
    return () => watching.unsubscribe()
  }, [isShown, make])
  return value
}
