import {
  concatMap,
  defer,
  filter,
  finalize,
  from,
  map,
  merge,
  Observable,
  race,
  Subject,
  switchMap,
  take,
  throttle,
  timer,
} from 'rxjs'
import { canBeAsked, distanceBetween, type Fix, GeolocatorService } from '../../core/device/geolocator'
import { logger } from '../../core/device/logger'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import type { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { byDistance } from './nearbyStations'

/** Why nobody knows at which station the member stands. */
export type NotFound = 'off' | 'denied' | 'inexact' | 'unknown'

const log = logger('LocationDetection')

/** The station at which the member stands, or why nobody knows. Ends with the first answer; fails without a network. */
export const detectStation = (): Observable<Location | NotFound> =>
  defer(async () => {
    const geolocator = services.get(GeolocatorService)
    const before = await geolocator.checkPermission()
    const permission = canBeAsked(before) ? await geolocator.requestPermission() : before
    if (permission !== 'granted') return from([permission === 'off' ? 'off' : 'denied'] as const)
    return search(await services.get(ParametersService).get('LOCATION_DETECTION_PARAMETERS'))
  }).pipe(switchMap((found) => found))

function search([seconds, accuracy, age, radius]: readonly number[]) {
  return new Observable<Location | NotFound>((subscriber) => {
    let searched: { at: Fix; time: number } | undefined
    let inexact = false
    let first: number | undefined
    let failure: unknown
    const free = new Subject<void>()
    let running: Promise<Location | undefined> | undefined

    const lookAround = async (fix: Fix) => {
      // He has hardly moved since.
      if (searched && Date.now() - searched.time < 3000 && distanceBetween(searched.at, fix) < 50) return undefined
      try {
        const station = await nearestStation(fix, radius!)
        searched = { at: fix, time: Date.now() }
        return station
      } catch (error) {
        log.warning(`Searching the stations around the position failed: ${error}`)
        failure = error
        return undefined
      }
    }
    const found = services
      .get(GeolocatorService)
      .watchPermitted()
      .pipe(
        filter((fix) => fix !== null),
        filter((fix) => {
          const isExact = fix.accuracy <= accuracy!
          inexact = !isExact
          // Positions bear the satellites' time, and the phone's clock may be wrong: one that follows another is new.
          first ??= fix.time
          return isExact && (fix.time > first || Math.abs(Date.now() - fix.time) <= age! * 1000)
        }),
        // While one search runs, only the newest position waits for the next.
        throttle(() => free, { leading: true, trailing: true }),
        concatMap((fix) => {
          running = lookAround(fix)
          return from(running).pipe(finalize(() => free.next()))
        }),
        filter((station) => station !== undefined),
      )
    const time = seconds! * 1000
    const late = timer(time).pipe(
      // On a slow network the answer is often on its way: it gets as long again.
      switchMap(() => race([from(running ?? [undefined]), timer(time).pipe(map(() => undefined))])),
      map((station): Location | NotFound => {
        if (station) return station
        if (failure && !searched) throw failure
        return inexact ? 'inexact' : 'unknown'
      }),
    )
    return merge(found, late).pipe(take(1)).subscribe(subscriber)
  })
}

async function nearestStation(fix: Fix, radius: number) {
  const repository = services.get(LocationsRepository)
  const circle = { latitude: fix.latitude, longitude: fix.longitude, radius }
  // Mostly it is one that this phone knows already: its details come beside the search.
  const askForKnown = async () => {
    const [known] = byDistance(await repository.knownAround(circle), fix)
    if (known) await repository.location.refreshIfOld(known.station.locationId)
  }
  askForKnown().catch(() => undefined)
  const [nearest] = byDistance(await repository.fetchAllAround(circle), fix).filter(
    ({ distance }) => distance <= radius,
  )
  if (!nearest) return undefined
  try {
    return (await repository.location.fresh(nearest.station.locationId)) ?? nearest.station
  } catch (error) {
    log.warning(`Fetching the details of the detected station failed: ${error}`)
    return nearest.station
  }
}
