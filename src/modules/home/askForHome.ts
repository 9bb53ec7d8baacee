import { type Observable, take } from 'rxjs'
import { services } from '../../core/services'
import { CmsNavigationsRepository } from '../cms/navigations'
import { PointsRepository } from '../points/pointsRepository'
import { RefuelingRepository } from '../refueling/refuelingRepository'
import { homeNavigationAlias } from './navigationAlias'

/** Begins to fetch what home will show first, so that it needn't wait for its own turn. */
export function askForHome() {
  const alias = homeNavigationAlias()
  const first: readonly (Observable<unknown> | false)[] = [
    alias !== null && services.get(CmsNavigationsRepository).watchNavigation(alias),
    services.get(PointsRepository).watchBalance(),
    services.get(RefuelingRepository).watchPendingRefueling(),
  ]
  // Home asks again for what couldn't be had.
  for (const one of first) if (one) one.pipe(take(1)).subscribe({ error: () => undefined })
}
