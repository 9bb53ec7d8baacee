import { defer, distinctUntilChanged, map, merge, type Observable, of, Subject, startWith, switchMap } from 'rxjs'
import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import type { Phone } from './phone'
import type { Fix, LocationPermission, Position } from './positions'

export type { Fix, LocationPermission, Position } from './positions'

const log = logger('GeolocatorService')

class GeolocatorException extends deviceException('GeolocatorError') {}
const thrown = { fail: GeolocatorException }

interface Options {
  /** In metres from one position to the next. */
  distanceFilter?: number
}

/** Where the member is, as far as he lets the app know. */
export class GeolocatorService {
  readonly #phone: Pick<Phone, 'positions' | 'lifecycle'>
  #asking: Promise<LocationPermission> | undefined
  /** The member has just been asked. */
  readonly #answers = new Subject<void>()

  constructor(phone: Pick<Phone, 'positions' | 'lifecycle'>) {
    this.#phone = phone
  }

  /** Looks without asking. */
  checkPermission() {
    return guarded(log, 'Check GPS permission error', () => this.#phone.positions.permission(), thrown)
  }

  /** All who ask while the phone's question is open get the answer to it. */
  requestPermission() {
    this.#asking ??= guarded(
      log,
      'Request GPS permission error',
      () => this.#phone.positions.request(),
      thrown,
    ).finally(() => {
      this.#asking = undefined
      this.#answers.next()
    })
    return this.#asking
  }

  /**
   * The last known position, then each new one; null while nobody knows, or the member doesn't let the app know. He is
   * asked where he hasn't decided. Never fails.
   */
  watchPosition(options?: Options) {
    return defer(async () => {
      const permission = await this.checkPermission().catch(() => 'denied')
      if (permission === 'prompt') await this.requestPermission().catch(() => undefined)
    }).pipe(switchMap(() => this.watchPermitted(options)))
  }

  /** The same, but asks the member for nothing. What he allows elsewhere, or in the phone's settings, counts at once. */
  watchPermitted({ distanceFilter = 0 }: Options = {}): Observable<Fix | null> {
    const { positions, lifecycle } = this.#phone
    return merge(this.#answers, lifecycle).pipe(
      startWith(undefined),
      switchMap(() => this.checkPermission().catch(() => 'denied' as const)),
      map((permission) => permission === 'granted'),
      distinctUntilChanged(),
      switchMap((granted) => (granted ? positions.fixes : of(null))),
      distinctUntilChanged((last, next) =>
        last && next ? distanceBetween(last, next) < distanceFilter : last === next,
      ),
    )
  }

  openLocationSettings() {
    return guarded(log, 'Open location settings error', () => this.#phone.positions.openSettings(), { answer: false })
  }
}

const radians = (degrees: number) => (degrees * Math.PI) / 180
const earthRadius = 6_378_137

/** In metres, as the crow flies. */
export function distanceBetween(a: Position, b: Position) {
  const [high, wide] = [radians(b.latitude - a.latitude) / 2, radians(b.longitude - a.longitude) / 2]
  const part = Math.sin(high) ** 2 + Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * Math.sin(wide) ** 2
  return 2 * earthRadius * Math.asin(Math.sqrt(part))
}
