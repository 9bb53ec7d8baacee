import {
  combineLatest,
  defer,
  distinctUntilChanged,
  map,
  merge,
  NEVER,
  type Observable,
  of,
  Subject,
  skipWhile,
  startWith,
  switchMap,
  tap,
} from 'rxjs'
import { services } from '../services'
import { deviceException, guarded } from './guarded'
import { logger } from './logger'
import { Phone } from './phone'
import { canBeAsked, type Fix, type LocationPermission, type Position } from './positions'

export { canBeAsked, type Fix, type LocationPermission, type Position } from './positions'

const log = logger('GeolocatorService')

class GeolocatorException extends deviceException('GeolocatorError') {}
const thrown = { fail: GeolocatorException }

interface Options {
  /** In metres from one position to the next. */
  distanceFilter?: number
  /** Whether anybody looks: knowing it exactly costs the phone's battery. */
  seen?: Observable<boolean>
}

/** Where the member is, as far as he lets the app know. */
export class GeolocatorService {
  static readonly standard = () => new GeolocatorService(services.get(Phone))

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
   * asked where he has never answered; `again`: also where he has refused before. Never fails.
   */
  watchPosition({ again = false, ...options }: Options & { again?: boolean } = {}) {
    return defer(async () => {
      const permission = await this.checkPermission().catch(() => 'denied' as const)
      if (again ? canBeAsked(permission) : permission === 'prompt')
        await this.requestPermission().catch(() => undefined)
    }).pipe(switchMap(() => this.watchPermitted(options)))
  }

  /**
   * The same, but asks the member for nothing. What he allows elsewhere, or in the phone's settings, counts at once. The
   * phone rests while he is in another app, and whoever watches goes on from where he was.
   */
  watchPermitted({ distanceFilter = 0, seen = of(true) }: Options = {}): Observable<Fix | null> {
    const { positions, lifecycle } = this.#phone
    const inFront = lifecycle.pipe(
      map((change) => change === 'resumed'),
      startWith(true),
    )
    return defer(() => {
      let isKnown = false
      const fixes = positions.fixes.pipe(
        // Woken up, the phone may take a while to know again.
        skipWhile((fix) => isKnown && fix === null),
        tap((fix) => {
          isKnown ||= fix !== null
        }),
      )
      const permitted = merge(this.#answers, lifecycle).pipe(
        startWith(undefined),
        switchMap(() => this.checkPermission().catch(() => 'denied' as const)),
        map((permission) => permission === 'granted'),
        distinctUntilChanged(),
        switchMap((granted) => (granted ? fixes : of(null))),
      )
      return combineLatest([inFront, seen]).pipe(
        map((all) => all.every(Boolean)),
        distinctUntilChanged(),
        switchMap((wanted) => (wanted ? permitted : NEVER)),
        distinctUntilChanged((last, next) =>
          last && next ? distanceBetween(last, next) < distanceFilter : last === next,
        ),
      )
    })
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
