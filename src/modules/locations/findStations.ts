import {
  catchError,
  combineLatest,
  concat,
  debounce,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  merge,
  NEVER,
  type Observable,
  of,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import { distanceBetween, type Position } from '../../core/device/geolocator'
import { services } from '../../core/services'
import { whileWanted } from '../../core/whileWanted'
import type { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import type { ExtLocationsSearchCircle } from './nearbyStations'

export interface Found {
  stations: readonly Location[]
  /** Around which it was searched; without it, these are all that there are. */
  centre?: Position
  /** What the phone knows; the back end has been asked. */
  isPartial?: boolean
  /** The member sees too much at once for the back end. */
  isTooLarge?: boolean
  isTruncated?: boolean
  /** Why nobody knows more. */
  failure?: unknown
}

export interface Looking {
  /** Where the member looks. */
  areas: Observable<ExtLocationsSearchCircle>
  /** Some may have closed meanwhile. */
  again: Observable<unknown>
  /** Whether he looks at all: only then is it worth another try. */
  seen: Observable<boolean>
}

const repository = () => services.get(LocationsRepository)

/** As soon as there is a network again, or after a while; only while the member looks. */
function nextTry(seen: Observable<boolean>) {
  const online = services
    .get(NetworkConnectivityService)
    .watchConnectivity()
    .pipe(
      distinctUntilChanged(),
      filter((connected, at) => connected && at > 0),
    )
  return seen.pipe(
    switchMap((isSeen) => (isSeen ? merge(online, timer(10_000)) : NEVER)),
    take(1),
  )
}

/** Whoever sees a little less than was asked for has it: the map leaves the screen's head free. */
const covers = (searched: ExtLocationsSearchCircle, wanted: ExtLocationsSearchCircle) =>
  distanceBetween(searched, wanted) + wanted.radius <= searched.radius && wanted.radius > searched.radius * 0.75

/** The stations where the member looks: what the phone knows, then what the back end says. Never ends and never fails. */
export function findStations({ areas, again, seen }: Looking): Observable<Found> {
  let isFirst = true
  const settled = areas.pipe(
    // While the finger moves nobody waits for stations.
    debounce(() => timer(isFirst ? 0 : 300)),
    distinctUntilChanged(covers),
  )
  async function* search(circle: ExtLocationsSearchCircle, signal: AbortSignal): AsyncGenerator<Found> {
    isFirst = false
    if (circle.radius > (await repository().maximumSearchRadius())) {
      yield { centre: circle, stations: [], isTooLarge: true }
      return
    }
    const known = await repository()
      .knownAround(circle)
      .catch(() => [])
    if (known.length) yield { centre: circle, stations: known, isPartial: true }
    while (!signal.aborted)
      try {
        yield { centre: circle, ...(await repository().fetchAround(circle, { signal })) }
        return
      } catch (failure) {
        if (signal.aborted) return
        yield { centre: circle, stations: known, failure }
        await firstValueFrom(nextTry(seen))
      }
  }
  return combineLatest([settled, again.pipe(startWith(undefined))]).pipe(
    switchMap(([circle]) => whileWanted((signal) => search(circle, signal))),
  )
}

/** All stations, wherever the member looks, and each change to them. Never ends and never fails. */
export const watchStations = ({ again, seen }: Looking): Observable<Found> =>
  again.pipe(
    startWith(undefined),
    switchMap(() => repository().watchKnown()),
    map((stations): Found => ({ stations })),
    catchError((failure, retried) =>
      concat(
        of({ stations: [], failure }),
        merge(nextTry(seen), again).pipe(
          take(1),
          switchMap(() => retried),
        ),
      ),
    ),
  )
