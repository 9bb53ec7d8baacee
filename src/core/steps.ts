import { from, Observable } from 'rxjs'

/**
 * What an action yields on its way, until nobody wants it any more: then its signal ends the calls that run. Under
 * `switchMap` the newest one wins, whatever order the answers take.
 */
export const steps = <T>(run: (signal: AbortSignal) => AsyncIterable<T>) =>
  new Observable<T>((subscriber) => {
    const stop = new AbortController()
    const running = from(run(stop.signal)).subscribe(subscriber)
    return () => {
      running.unsubscribe()
      stop.abort()
    }
  })
