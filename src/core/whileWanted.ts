import { from, Observable, type ObservableInput } from 'rxjs'

/**
 * What calls bring, or yield one after the other, until nobody wants it any more: then their signal ends them. Under
 * `switchMap` the newest wins, whatever order the answers take.
 */
export const whileWanted = <T>(call: (signal: AbortSignal) => ObservableInput<T>) =>
  new Observable<T>((subscriber) => {
    const stop = new AbortController()
    const running = from(call(stop.signal)).subscribe(subscriber)
    return () => {
      running.unsubscribe()
      stop.abort()
    }
  })
