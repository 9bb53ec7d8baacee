import { firstValueFrom, isObservable, type Observable } from 'rxjs'

/** For what can be done without: undefined when it can't be had, or takes long. */
export const waitBriefly = <T>(value: Promise<T> | Observable<T>): Promise<T | undefined> =>
  Promise.race([
    (isObservable(value) ? firstValueFrom(value) : value).catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(resolve, 3000)),
  ])
