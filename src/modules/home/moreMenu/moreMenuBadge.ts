import { catchError, combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { CmsNavigationsRepository } from '../../cms/navigations'
import { moreMenuNavigationAlias } from '../navigationAlias'
import { moreMenuGroups } from './moreMenu'
import { entryKinds } from './moreMenuEntries'

/** How many things wait behind all entries of the more menu. What can't be counted counts as none. */
export function watchWaiting(): Observable<number> {
  const alias = moreMenuNavigationAlias()
  if (!services.get(VyrAuthorizationService).isAuthorized) return of(0)
  const navigation = alias ? services.get(CmsNavigationsRepository).watchNavigation(alias) : of(null)
  return navigation.pipe(
    switchMap((menu) => {
      const entries = moreMenuGroups(menu, false, true).flatMap((group) => group.entries)
      const counts = entries.flatMap(({ kind }) => entryKinds[kind]!.count?.() ?? [])
      return combineLatest([
        of(0),
        ...counts.map((count) =>
          count.pipe(
            startWith(0),
            catchError(() => of(0)),
          ),
        ),
      ])
    }),
    map((counts) => counts.reduce((sum, count) => sum + count)),
    catchError(() => of(0)),
  )
}
