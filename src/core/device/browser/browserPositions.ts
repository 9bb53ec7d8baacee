import { Observable } from 'rxjs'
import { type Fix, fixOf, type LocationPermission, type Positions } from '../positions'

// Some browsers say that they would have to ask, whatever the member has allowed.
let answered: LocationPermission | undefined

const failed = ({ code }: GeolocationPositionError) => {
  if (code === GeolocationPositionError.PERMISSION_DENIED) answered = 'denied'
}

async function permission(): Promise<LocationPermission> {
  if (!navigator.geolocation) return 'off'
  try {
    const { state } = await navigator.permissions.query({ name: 'geolocation' })
    return state === 'prompt' ? (answered ?? state) : state
  } catch {
    return answered ?? 'prompt'
  }
}

export const browserPositions: Positions = {
  permission,
  async request() {
    const now = await permission()
    if (now !== 'prompt') return now
    return new Promise((resolve) => {
      const settle = (answer: LocationPermission) => {
        answered = answer
        resolve(answer)
      }
      navigator.geolocation.getCurrentPosition(
        () => settle('granted'),
        // Without a position he has answered too.
        ({ code }) => settle(code === GeolocationPositionError.PERMISSION_DENIED ? 'denied' : 'granted'),
        { maximumAge: Number.POSITIVE_INFINITY, timeout: 1000 },
      )
    })
  },
  fixes: new Observable<Fix | null>((subscriber) => {
    const { geolocation } = navigator
    let known = false
    const take = (position: GeolocationPosition) => {
      known = true
      answered = 'granted'
      subscriber.next(fixOf(position))
    }
    const none = (error: GeolocationPositionError) => {
      failed(error)
      subscriber.next(null)
    }
    const last = (position: GeolocationPosition) => !known && take(position)
    geolocation.getCurrentPosition(last, (error) => !known && none(error), {
      maximumAge: Number.POSITIVE_INFINITY,
      timeout: 1000,
    })
    const watching = geolocation.watchPosition(take, none, { enableHighAccuracy: true })
    return () => geolocation.clearWatch(watching)
  }),
  openSettings: async () => false,
}
