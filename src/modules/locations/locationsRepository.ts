import { catchError, combineLatest, defer, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs'
import { change, unlessDone } from '../../core/changes/change'
import { AppConfig } from '../../core/configuration'
import { compareNames } from '../../core/database/byName'
import { DatabaseService } from '../../core/database/database'
import { distanceBetween, type Position } from '../../core/device/geolocator'
import { ApiClient, type Call, readList } from '../../core/network/apiClient'
import { path } from '../../core/network/path'
import { itemResource, listResource } from '../../core/network/resource'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { Location } from './location'
import { placeOf } from './stationFacts'

/** How a booking names the station where it was made. */
export interface StationReference {
  id?: number | null
  code?: string | null
  partnerCode?: string | null
}

export interface ExtLocationsSearchCircle extends Position {
  /** In metres. */
  radius: number
}

export interface NearbyStation {
  station: Location
  /** In metres; infinite where nobody knows. */
  distance: number
}

/** What the back end says about a circle. */
export interface FoundStations {
  stations: readonly Location[]
  /** There are more. */
  isTruncated: boolean
}

const enough = 3

function distanceTo(station: Location, from: Position) {
  const place = placeOf(station)
  return place ? distanceBetween(from, place) : Number.POSITIVE_INFINITY
}

/** With how far each is, the nearest first; by name where nobody knows how near. */
export const byDistance = (stations: readonly Location[], from: Position | null): readonly NearbyStation[] =>
  stations
    .map((station) => ({ station, distance: from ? distanceTo(station, from) : Number.POSITIVE_INFINITY }))
    .toSorted(
      (a, b) =>
        // Two infinite ones have no difference.
        (a.distance === b.distance ? 0 : a.distance - b.distance) || compareNames(a.station.name, b.station.name),
    )

const around = ({ latitude, longitude, radius }: ExtLocationsSearchCircle, phrase?: string): Call => ({
  client: 'platform',
  path: '/locations/view',
  query: {
    'address.latitude': String(latitude),
    'address.longitude': String(longitude),
    radius: String(radius),
    ...(phrase && { phrase }),
  },
  paged: false,
})

const favourites = { client: 'platform', path: '/me/favourite-locations', member: true } as const

interface Marked {
  id: number
}

export class LocationsRepository {
  readonly #hasFavourites: boolean
  /** How often the member has changed a mark: an answer that was asked for before doesn't know of it. */
  #changedMarks = 0

  constructor({ hasFavourites = false } = {}) {
    this.#hasFavourites = hasFavourites
  }

  /** One station with all that is known of it. */
  readonly location = itemResource(Location, (id) => ({
    client: 'platform',
    path: path`/locations/${id}`,
    complete: async (station: Marked, ask) => (await this.#mark([station], ask))[0],
  }))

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
    (circle: ExtLocationsSearchCircle) => ({
      ...around(circle),
      complete: (stations: readonly Marked[], ask) => this.#mark(stations, ask),
      timeToUpdate: services.get(AppConfig).locationsRefreshInterval,
    }),
    {
      key: ({ latitude, longitude, radius }) => `${latitude},${longitude},${radius}`,
      holds: (station, circle) => distanceTo(station, circle) <= circle.radius,
      isPartial: true,
    },
  )

  /** Those that the member has marked. */
  readonly favourites = listResource(
    Location,
    () => ({
      ...favourites,
      complete: (marked: readonly object[]) => marked.map((station) => ({ ...station, favorite: true })),
    }),
    { key: () => 'favourites', holds: ({ favorite }) => favorite === true },
  )

  /** The circles of the last search for the nearest ones, by their radius. */
  readonly #nearest = new Map<number, ExtLocationsSearchCircle>()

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

  /** With all that is known of it; null: there is none. Fails when nobody can tell. */
  async findStation(code: string) {
    const [found] = await this.#byCode.fresh({ code })
    return found ? this.location.fresh(found.locationId) : null
  }

  /** With all that is known of it, at once where this phone knows it; null: there is none. */
  watchByCode(code: string): Observable<Location | null> {
    return defer(async () => {
      const [known] = await services.get(DatabaseService).getByQuery(Location, { where: (one) => one.code === code })
      return known ?? (await this.#byCode.fresh({ code }))[0]
    }).pipe(switchMap((found) => (found ? this.location.watch(found.locationId) : of(null))))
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
      send: async () => {
        await unlessDone(services.get(ApiClient).request(call), done)
        this.#changedMarks++
      },
      known: { favorite: wanted },
      isDone: ({ favorite }) => !!favorite === wanted,
      markStale: () => Promise.all([this.favourites.markStale(), this.location.markStale(locationId)]),
    })
  }

  /** The nearest open stations of active partners: the circle widens until there are enough. */
  watchNearest(position: Position): Observable<readonly NearbyStation[]> {
    // A grid of about a kilometre: who walks a few steps needs no other search.
    const grid = (degrees: number) => Math.round(degrees * 100) / 100
    const centre = { latitude: grid(position.latitude), longitude: grid(position.longitude) }
    return services
      .get(ParametersService)
      .watch('LOCATIONS_FINDER_MAX_RADIUS')
      .pipe(
        switchMap((most) => {
          const radii = [...[5000, 15_000].filter((radius) => radius < most), most]
          this.#nearest.clear()
          return this.#watchAround(centre, radii)
        }),
        map((stations) => byDistance(stations, position).slice(0, enough)),
      )
  }

  /** Searches anew where the nearest ones were found. */
  refreshNearest() {
    return Promise.all([...this.#nearest.values()].map((circle) => this.#around.refresh(circle)))
  }

  /** The stations that this phone knows, the nearest first; by name where nobody knows how near. */
  watchKnown(position: Position | null): Observable<readonly NearbyStation[]> {
    return this.#inUse(services.get(DatabaseService).watchQuery(Location)).pipe(
      map((stations) => byDistance(stations, position)),
    )
  }

  /** Asks the back end, and keeps what it says for who has no network later. */
  async fetchAround(circle: ExtLocationsSearchCircle, options: { phrase?: string; signal?: AbortSignal } = {}) {
    // Beside the search, as each answer takes a while to come.
    const most = services.get(ParametersService).get('LOCATIONS_FINDER_MAX_RESULTS')
    firstValueFrom(services.get(PartnersRepository).watchActive()).catch(() => undefined)
    const radius = await this.maximumSearchRadius()
    const capped = { ...circle, radius: Math.min(Math.max(1, Math.ceil(circle.radius)), radius) }
    const call = { ...around(capped, options.phrase), signal: options.signal }
    const ask = async (next: Call) => (await services.get(ApiClient).request(next)).data
    const found = readList(Location, await this.#mark((await ask(call)) as readonly Marked[], ask))
    await services.get(DatabaseService).write([Location], (tx) => tx.merge(Location, found, () => false))
    const stations = await firstValueFrom(this.#inUse(of(found)))
    return { stations, isTruncated: found.length >= ((await most) ?? Number.POSITIVE_INFINITY) }
  }

  /** What this phone knows of a circle already, the nearest ones. */
  async knownAround(circle: ExtLocationsSearchCircle): Promise<readonly Location[]> {
    const known = byDistance(await firstValueFrom(this.#inUse(of(await this.#stored(circle)))), circle)
    const most = (await services.get(ParametersService).get('LOCATIONS_FINDER_MAX_RESULTS')) ?? known.length
    return known.slice(0, most).map(({ station }) => station)
  }

  maximumSearchRadius() {
    return services.get(ParametersService).get('LOCATIONS_FINDER_MAX_RADIUS')
  }

  /** Where members can mark stations, says which they have marked. */
  async #mark(stations: readonly Marked[], ask: (call: Call) => Promise<unknown>): Promise<readonly Marked[]> {
    if (!this.#hasFavourites || !services.get(VyrAuthorizationService).isAuthorized) return stations
    const known = async () => {
      const all = await services.get(DatabaseService).getByQuery(Location, { where: ({ favorite }) => !!favorite })
      return all.map(({ locationId }) => locationId)
    }
    // Without them the stations are there all the same.
    const before = this.#changedMarks
    const ids = await ask(favourites).then((all) => (all as readonly Marked[]).map(({ id }) => id), known)
    if (this.#changedMarks !== before) return this.#mark(stations, ask)
    const marked = new Set(ids)
    return stations.map((station) => ({ ...station, favorite: marked.has(station.id) }))
  }

  #stored(circle: ExtLocationsSearchCircle) {
    const where = (station: Location) => distanceTo(station, circle) <= circle.radius
    return services.get(DatabaseService).getByQuery(Location, { where })
  }

  /** Those of active partners that haven't been given up. */
  #inUse(stations: Observable<readonly Location[]>) {
    return combineLatest([stations, services.get(PartnersRepository).watchActive()]).pipe(
      map(([all, partners]) => {
        const codes = new Set(partners.map(({ code }) => code))
        return all.filter(({ status, partnerCode }) => status !== 'C' && codes.has(partnerCode ?? ''))
      }),
    )
  }

  #watchAround(centre: Position, [radius, ...wider]: readonly number[]): Observable<readonly Location[]> {
    const circle = { ...centre, radius: radius! }
    this.#nearest.set(circle.radius, circle)
    return this.#inUse(this.#around.watch(circle)).pipe(
      switchMap((found) => (found.length >= enough || !wider.length ? of(found) : this.#watchAround(centre, wider))),
    )
  }
}
