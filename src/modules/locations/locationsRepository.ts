import { catchError, combineLatest, map, type Observable, of, switchMap } from 'rxjs'
import { AppConfig } from '../../core/configuration'
import { DatabaseService } from '../../core/database/database'
import { distanceBetween, type Position } from '../../core/device/geolocator'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { Location } from './location'

/** How a booking names the station where it was made. */
export interface StationReference {
  id?: number | null
  code?: string | null
  partnerCode?: string | null
}

interface Circle extends Position {
  /** In metres. */
  radius: number
}

export interface NearbyStation {
  station: Location
  /** In metres. */
  distance: number
}

const enough = 3

function distanceTo({ address }: Location, from: Position) {
  if (!address || address.latitude === null || address.longitude === null) return Number.POSITIVE_INFINITY
  return distanceBetween(from, { latitude: address.latitude, longitude: address.longitude })
}

const nearestFirst = (a: NearbyStation, b: NearbyStation) =>
  a.distance - b.distance || (a.station.name ?? '').localeCompare(b.station.name ?? '')

export class LocationsRepository {
  /** One station with all that is known of it. */
  readonly location = itemResource(Location, (id) => ({ client: 'platform', path: path`/locations/${id}` }))

  readonly #byCode = listResource(
    Location,
    ({ code, partnerCode }: StationReference) => ({
      client: 'platform',
      path: '/locations/view',
      query: { code: code ?? '', ...(partnerCode && { partnerCode }), limit: '1', offset: '0' },
    }),
    {
      key: ({ code, partnerCode }) => `${code},${partnerCode ?? ''}`,
      holds: (station, { code, partnerCode }) =>
        station.code === code && (!partnerCode || station.partnerCode === partnerCode),
    },
  )

  readonly #around = listResource(
    Location,
    ({ latitude, longitude, radius }: Circle) => ({
      client: 'platform',
      path: '/locations/view',
      query: {
        'address.latitude': String(latitude),
        'address.longitude': String(longitude),
        radius: String(radius),
      },
      timeToUpdate: services.get(AppConfig).locationsRefreshInterval,
    }),
    {
      key: ({ latitude, longitude, radius }) => `${latitude},${longitude},${radius}`,
      holds: (station, circle) => distanceTo(station, circle) <= circle.radius,
    },
  )

  /** null: there is none, or nobody could tell. */
  watchStation(reference: StationReference): Observable<Location | null> {
    const { id, code } = reference
    const found = id
      ? this.location.watch(id)
      : code
        ? this.#byCode.watch(reference).pipe(map(([first]) => first ?? null))
        : of(null)
    return found.pipe(catchError(() => of(null)))
  }

  /** The nearest open stations of active partners: the circle widens until there are enough. */
  watchNearest(position: Position): Observable<readonly NearbyStation[]> {
    // A grid of about a kilometre: who walks a few steps needs no other search.
    const grid = (degrees: number) => Math.round(degrees * 100) / 100
    const centre = { latitude: grid(position.latitude), longitude: grid(position.longitude) }
    return combineLatest([
      services.get(PartnersRepository).watchActive(),
      services.get(ParametersService).watch('LOCATIONS_FINDER_MAX_RADIUS'),
    ]).pipe(
      switchMap(([partners, most]) => {
        const codes = new Set(partners.map(({ code }) => code))
        const radii = [...[5000, 15_000].filter((radius) => radius < most), most]
        return this.#watchAround(centre, radii, ({ partnerCode }) => codes.has(partnerCode ?? ''))
      }),
      map((stations) =>
        stations
          .map((station) => ({ station, distance: distanceTo(station, position) }))
          .toSorted(nearestFirst)
          .slice(0, enough),
      ),
    )
  }

  /** The stations of active partners that this phone knows, the nearest first; by name where nobody knows how near. */
  watchKnown(position: Position | null): Observable<readonly NearbyStation[]> {
    return combineLatest([
      services.get(DatabaseService).watchQuery(Location),
      services.get(PartnersRepository).watchActive(),
    ]).pipe(
      map(([stations, partners]) => {
        const codes = new Set(partners.map(({ code }) => code))
        return stations
          .filter(({ partnerCode }) => codes.has(partnerCode ?? ''))
          .map((station) => ({
            station,
            distance: position ? distanceTo(station, position) : Number.POSITIVE_INFINITY,
          }))
          .toSorted(nearestFirst)
      }),
    )
  }

  #watchAround(
    centre: Position,
    [radius, ...wider]: readonly number[],
    fits: (station: Location) => boolean,
  ): Observable<readonly Location[]> {
    return this.#around.watch({ ...centre, radius: radius! }).pipe(
      map((found) => found.filter((station) => station.status !== 'C' && fits(station))),
      switchMap((found) =>
        found.length >= enough || !wider.length ? of(found) : this.#watchAround(centre, wider, fits),
      ),
    )
  }
}
