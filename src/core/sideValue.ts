import { catchError, type Observable, startWith, switchMap, take, timeout } from 'rxjs'
import { networkReturns } from './device/connectivity'

/**
 * What a page shows beside its matter: when it can't be had, `instead` stands in for it, and also while it takes long, so
 * that the rest is there. What was missed for want of a network comes when that is back.
 */
export const sideValue = <T, D>(value: Observable<T>, instead: D, patience = 1500): Observable<T | D> =>
  value.pipe(
    timeout({ first: patience, with: () => value.pipe(startWith(instead)) }),
    catchError(() =>
      networkReturns().pipe(
        take(1),
        switchMap(() => sideValue(value, instead, patience)),
        startWith(instead),
      ),
    ),
  )
