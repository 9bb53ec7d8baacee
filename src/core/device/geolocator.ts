import { from, Observable, of, switchMap } from 'rxjs'

export interface Position {
  latitude: number
  longitude: number
}

/** Where the member is, as far as he lets the app know. */
export class GeolocatorService {
  /** Looks without asking. */
  async checkPermission(): Promise<PermissionState> {
    try {
      return (await navigator.permissions.query({ name: 'geolocation' })).state
    } catch {
      return 'prompt'
    }
  }

  /** The same as `watchPosition`, but asks the member for nothing: null as long as he hasn't allowed it. */
  watchPermitted(options?: { distanceFilter?: number }) {
    return from(this.checkPermission()).pipe(
      switchMap((permission) => (permission === 'granted' ? this.watchPosition(options) : of(null))),
    )
  }

  /** The last known position, or null, and then each one that is so many metres from the one before. */
  watchPosition({ distanceFilter = 0 } = {}) {
    return new Observable<Position | null>((subscriber) => {
      let last: Position | null | undefined
      const take = ({ coords: { latitude, longitude } }: GeolocationPosition) => {
        const next = { latitude, longitude }
        if (last && distanceBetween(last, next) < distanceFilter) return
        last = next
        subscriber.next(next)
      }
      const fail = () => {
        if (last === undefined) subscriber.next(null)
        last ??= null
      }
      const { geolocation } = navigator
      geolocation.getCurrentPosition(take, fail, { maximumAge: Number.POSITIVE_INFINITY, timeout: 1000 })
      const watching = geolocation.watchPosition(take, fail, { enableHighAccuracy: true })
      return () => geolocation.clearWatch(watching)
    })
  }
}

const radians = (degrees: number) => (degrees * Math.PI) / 180
const earthRadius = 6_371_000

/** In metres, as the crow flies. */
export function distanceBetween(a: Position, b: Position) {
  const [high, wide] = [radians(b.latitude - a.latitude) / 2, radians(b.longitude - a.longitude) / 2]
  const part = Math.sin(high) ** 2 + Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * Math.sin(wide) ** 2
  return 2 * earthRadius * Math.asin(Math.sqrt(part))
}
