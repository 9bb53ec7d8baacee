import { GoogleMapsApiConfig } from '../../core/configuration'
import { logger } from '../../core/device/logger'
import type { Position } from '../../core/device/positions'
import { ApiClient } from '../../core/network/apiClient'
import { services } from '../../core/services'

export interface RoadDistance {
  /** In metres. */
  distance: number
  /** In seconds. */
  duration: number | null
}

interface Answer {
  error_message?: string
  rows?: readonly {
    elements?: readonly { status: string; distance?: { value?: number }; duration?: { value?: number } }[]
  }[]
}

const log = logger('GoogleDistanceMatrixService')
const lifetime = 300_000
const most = 20
const coordinates = ({ latitude, longitude }: Position) => `${latitude},${longitude}`

/** How far it is by car, from the maps' own service. */
export class GoogleDistanceMatrixService {
  static readonly standard = () => new GoogleDistanceMatrixService()

  readonly #known = new Map<string, RoadDistance & { time: number }>()

  /** null: nobody can tell, or the deployment names no such service. Never fails. */
  async drivingEstimate(from: Position, to: Position): Promise<RoadDistance | null> {
    if (!services.get(GoogleMapsApiConfig).apiKey) return null
    const key = `${coordinates(from)} ${coordinates(to)}`
    const known = this.#known.get(key)
    if (known && Date.now() - known.time <= lifetime) return known
    try {
      const query = { origins: coordinates(from), destinations: coordinates(to), units: 'metric' }
      const { data } = await services
        .get(ApiClient)
        .request({ client: 'maps', path: '/maps/api/distancematrix/json', query })
      const { error_message, rows } = data as Answer
      const found = rows?.[0]?.elements?.find(({ status }) => status === 'OK')
      if (error_message || found?.distance?.value === undefined) return null
      const road = {
        distance: found.distance.value,
        duration: found.duration?.value === undefined ? null : Math.trunc(found.duration.value),
      }
      if (!known && this.#known.size >= most) this.#known.delete(this.#known.keys().next().value!)
      this.#known.set(key, { ...road, time: Date.now() })
      return road
    } catch (error) {
      log.severe('Google Distance Matrix API calculate driving distance error', error)
      return null
    }
  }
}
