import { combineLatest, EMPTY, interval, startWith, switchMap } from 'rxjs'
import { AppLifecycle } from '../../core/device/lifecycle'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { PointsRepository } from '../points/pointsRepository'

/** The longest that a timer can wait. */
const longest = 2 ** 31 - 1

/** Fetches the member's points again and again while he looks at the app: he may just have paid. */
export const keepBalanceFresh = (isWanted: () => boolean) =>
  combineLatest([
    services.get(ParametersService).watch('SESSION_TIME_TO_UPDATE'),
    services.get(AppLifecycle).changes.pipe(startWith('resumed')),
  ])
    .pipe(switchMap(([seconds, state]) => (state === 'resumed' ? interval(Math.min(seconds * 1000, longest)) : EMPTY)))
    .subscribe(() => {
      if (isWanted())
        services
          .get(PointsRepository)
          .refreshBalance()
          .catch(() => undefined)
    })
