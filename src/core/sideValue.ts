import { catchError, type Observable, of, startWith, timeout } from 'rxjs'

/**
 * What a page shows beside its matter: when it can't be had, `instead` stands in for it, and also while it takes long, so
 * that the rest is there.
 */
export const sideValue = <T, D>(value: Observable<T>, instead: D, patience = 1500): Observable<T | D> =>
  value.pipe(
    timeout({ first: patience, with: () => value.pipe(startWith(instead)) }),
    catchError(() => of(instead)),
  )
