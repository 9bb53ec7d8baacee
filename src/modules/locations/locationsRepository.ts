import { catchError, defer, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs'
import { change, unlessDone } from '../../core/changes/change'
import { DatabaseService } from '../../core/database/database'
import type { Position } from '../../core/device/geolocator'
import { logger } from '../../core/device/logger'
import { ApiClient, type Call } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { favourites, heldStations } from './heldStations'
import { Location } from './location'
import {
  byDistance,
  distanceTo,
  type ExtLocationsSearchCircle,
  inUse,
  isKept,
  type NearbyStation,
} from './nearbyStations'
import { searchedStations } from './searchedStations'
import type { FoundStations, SearchOptions, StationReference, StationSource } from './stationSource'
import { StationsEdition } from './stationsEdition'

const log = logger('LocationsRepository')
const enough = 3

export class LocationsRepository {
  static readonly standard = () =>
    new LocationsRepository(services.get(StationsEdition).holdsAll ? heldStations() : searchedStations())

  /** One station with all that is known of it. */
  readonly location: StationSource['location']
  readonly #source: StationSource

  constructor(source: StationSource) {
    this.#source = source
    this.location = source.location
  }

  /** null: there is none, or nobody could tell. */
  watchStation(reference: StationReference): Observable<Location | null> {
    const { id, code } = reference
    const found = id
      ? this.location.watch(id)
      : code
        ? this.#source.byCode.watch(reference).pipe(map(([first]) => first ?? null))
        : of(null)
    return found.pipe(
      catchError((error) => {
        log.warning(`Reading stations failed, continuing without them: ${error}`)
        return of(null)
      }),
    )
  }

  /** With all that is known of it; null: there is none. Fails when nobody can tell. */
  async findStation(code: string) {
    const [found] = await this.#source.byCode.fresh({ code })
    return found ? this.location.fresh(found.locationId) : null
  }

  /** With all that is known of it, at once where this phone knows it; null: there is none. */
  watchByCode(code: string): Observable<Location | null> {
    return defer(async () => {
      const [known] = await services.get(DatabaseService).getByQuery(Location, { where: (one) => one.code === code })
      return known ?? (await this.#source.byCode.fresh({ code }))[0]
    }).pipe(switchMap((found) => (found ? this.location.watch(found.locationId) : of(null))))
  }

  /** A list may leave out what a station can do: before one is refused, all is known of it. Fails when nobody can tell. */
  async settle(station: Location, willDo: (station: Location) => boolean) {
    if (willDo(station) || station.detailsLoaded) return station
    return (await this.location.fresh(station.locationId)) ?? station
  }

  /** Marks a station, or takes the mark away. One that is as wanted already is fine. */
  setFavourite(locationId: number, wanted: boolean) {
    const call: Call = wanted
      ? { ...favourites, method: 'POST', body: { locationId } }
      : { ...favourites, method: 'DELETE', path: path`/me/favourite-locations/${locationId}` }
    const done = wanted ? 'LOCATION_ALREADY_ON_FAVORITE_LIST' : 'LOCATION_NOT_ON_WISHLIST'
    return change({
      model: Location,
      resource: this.location,
      key: locationId,
      send: () => unlessDone(services.get(ApiClient).request(call), done),
      known: { favorite: wanted },
      isDone: ({ favorite }) => !!favorite === wanted,
      markStale: () => this.location.markStale(locationId),
    })
  }

  /** The nearest open stations of active partners. */
  watchNearest(position: Position): Observable<readonly NearbyStation[]> {
    return inUse(this.#source.watchNearest(position)).pipe(
      map((stations) => byDistance(stations, position).slice(0, enough)),
    )
  }

  /** Searches anew where the nearest ones were found. */
  refreshNearest() {
    return this.#source.refreshNearest()
  }

  /** The stations that this phone can search by itself. */
  watchKnown(): Observable<readonly Location[]> {
    return inUse(this.#source.watchKnown())
  }

  refreshKnown() {
    return this.#source.refreshKnown()
  }

  async fetchAround(circle: ExtLocationsSearchCircle, options: SearchOptions = {}): Promise<FoundStations> {
    const found = await this.#source.fetchAround(circle, options)
    return { ...found, stations: await firstValueFrom(inUse(of(found.stations))) }
  }

  /** Whoever runs them: who stands at a pump doesn't wait for the list of partners. */
  async fetchAllAround(circle: ExtLocationsSearchCircle): Promise<readonly Location[]> {
    return (await this.#source.fetchAround(circle, {})).stations.filter(isKept)
  }

  /** What this phone knows of a circle already, the nearest ones. */
  async knownAround(circle: ExtLocationsSearchCircle): Promise<readonly Location[]> {
    const where = (station: Location) => distanceTo(station, circle) <= circle.radius
    const stored = await services.get(DatabaseService).getByQuery(Location, { where })
    const known = byDistance(await firstValueFrom(inUse(of(stored))), circle)
    const most = (await services.get(ParametersService).get('LOCATIONS_FINDER_MAX_RESULTS')) ?? known.length
    return known.slice(0, most).map(({ station }) => station)
  }

  maximumSearchRadius() {
    return services.get(ParametersService).get('LOCATIONS_FINDER_MAX_RADIUS')
  }
}
