import { firstValueFrom, type Observable, of, switchMap } from 'rxjs'
import { AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import type { Position } from '../../core/device/geolocator'
import { ApiClient, type Call, readList } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { Location } from './location'
import { distanceTo, type ExtLocationsSearchCircle, inUse } from './nearbyStations'
import { byReference, type SearchOptions, type StationReference, type StationSource } from './stationSource'

const view = { client: 'platform', path: '/locations/view', paged: false } as const
const parameters = () => services.get(ParametersService)

const around = ({ latitude, longitude, radius }: ExtLocationsSearchCircle, phrase?: string): Call => ({
  ...view,
  query: {
    'address.latitude': String(latitude),
    'address.longitude': String(longitude),
    radius: String(radius),
    ...(phrase && { phrase }),
  },
})

/** So many nearest ones are wanted. */
const enough = 3

/** The back end searches, and the phone keeps what it has found for who has no network later. */
export function searchedStations(): StationSource {
  const within = listResource(
    Location,
    (circle: ExtLocationsSearchCircle) => ({
      ...around(circle),
      timeToUpdate: services.get(AppConfig).locationsRefreshInterval,
    }),
    {
      key: ({ latitude, longitude, radius }) => `${latitude},${longitude},${radius}`,
      holds: (station, circle) => distanceTo(station, circle) <= circle.radius,
      isPartial: true,
    },
  )
  const byCode = listResource(
    Location,
    ({ code, partnerCode }: StationReference) => ({
      ...view,
      query: { code: code ?? '', ...(partnerCode && { partnerCode }), limit: '1', offset: '0' },
    }),
    byReference,
  )
  /** The circles of the last search for the nearest ones. */
  let nearest: readonly ExtLocationsSearchCircle[] = []

  /** The circle widens until there are enough. */
  function widen(centre: Position, [radius, ...wider]: readonly number[]): Observable<readonly Location[]> {
    const circle = { ...centre, radius: radius! }
    nearest = [...nearest, circle]
    return inUse(within.watch(circle)).pipe(
      switchMap((found) => (found.length >= enough || !wider.length ? of(found) : widen(centre, wider))),
    )
  }

  return {
    location: itemResource(Location, (id) => ({ client: 'platform', path: path`/locations/${id}` })),
    byCode,
    watchKnown: () => services.get(DatabaseService).watchQuery(Location),
    refreshKnown: async () => undefined,
    watchNearest(position) {
      // A grid of about a kilometre: who walks a few steps needs no other search.
      const grid = (degrees: number) => Math.round(degrees * 100) / 100
      const centre = { latitude: grid(position.latitude), longitude: grid(position.longitude) }
      return parameters()
        .watch('LOCATIONS_FINDER_MAX_RADIUS')
        .pipe(
          switchMap((most) => {
            nearest = []
            return widen(centre, [...[5000, 15_000].filter((radius) => radius < most), most])
          }),
        )
    },
    refreshNearest: () => Promise.all(nearest.map((circle) => within.refresh(circle))),
    async fetchAround(circle, { phrase, signal }: SearchOptions) {
      // Beside the search, as each answer takes a while to come.
      const most = parameters().get('LOCATIONS_FINDER_MAX_RESULTS')
      firstValueFrom(services.get(PartnersRepository).watchActive()).catch(() => undefined)
      const widest = await parameters().get('LOCATIONS_FINDER_MAX_RADIUS')
      const capped = { ...circle, radius: Math.min(Math.max(1, Math.ceil(circle.radius)), widest) }
      const found = readList(
        Location,
        (await services.get(ApiClient).request({ ...around(capped, phrase), signal })).data,
      )
      // With what the phone knows of each besides.
      const stations = await services.get(DatabaseService).write([Location], (tx) => {
        tx.merge(Location, found, () => false)
        const stored = tx.all(Location)
        return found.map(({ locationId }) => stored.get(locationId)!)
      })
      return { stations, isTruncated: found.length >= ((await most) ?? Number.POSITIVE_INFINITY) }
    },
  }
}
