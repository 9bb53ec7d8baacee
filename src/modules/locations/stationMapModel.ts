import {
  BehaviorSubject,
  combineLatest,
  debounce,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  merge,
  NEVER,
  race,
  Subject,
  shareReplay,
  startWith,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs'
import { AnalyticsService } from '../../core/analytics'
import { evaluate } from '../../core/database/query'
import { NetworkConnectivityService } from '../../core/device/connectivity'
import { distanceBetween, GeolocatorService, type Position } from '../../core/device/geolocator'
import { NavigationService } from '../../core/navigation/navigationService'
import { attributesOfStations } from '../../core/reference/filterOptions'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import type { SearchSource } from '../../core/ui/lists/searchSource'
import type { PictureName } from '../../core/ui/pictures/Picture'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { whileWanted } from '../../core/whileWanted'
import { type Camera, circleOf, type Size } from './camera'
import { Location } from './location'
import {
  byDistance,
  type ExtLocationsSearchCircle,
  LocationsRepository,
  type NearbyStation,
} from './locationsRepository'
import { mayLocate } from './mayLocate'
import { locationDetails } from './routes'
import { type StationRow, showStation } from './StationCard'
import { isOpen, offers, placeOf } from './stationFacts'
import { farthest } from './stationFilter'
import type { Pin } from './stationMap'

export interface InlineFilterChip {
  code: string
  name: string
  selected: boolean
}

interface Found {
  centre: Position
  stations: readonly Location[]
  /** What the phone knows; the back end has been asked. */
  isPartial?: boolean
  /** The member sees too much at once for the back end. */
  isTooLarge?: boolean
  isTruncated?: boolean
  /** Why nobody knows more. */
  failure?: unknown
}

const page = 10
const repository = () => services.get(LocationsRepository)
const parameters = () => services.get(ParametersService)

export type StationTab = 'map' | 'list' | 'favorite'

/** What tells the screens that have stations on a map apart. */
export interface StationMapEdition {
  /** Begins the keys of its texts. */
  words: 'ext.locations.list' | 'locations.list' | 'locations.choose'
  tabs: readonly StationTab[]
  pins: { open: PictureName; closed: PictureName }
  /** Under this name analytics count the taps on pins. */
  pinTap: 'locations_marker_tap' | 'location_choose_marker_tap'
  row: StationRow
  filter: (radius: number, count: ListFilter['count']) => ListFilter
  /** `where` says where the member looks. */
  search: (where: () => ExtLocationsSearchCircle | null) => SearchSource
}

/** The stations where the member looks: on the map, or else around him. */
export class StationMapScreenModel extends VyrScreenModel {
  tab: StationTab
  /** This phone can't show a map. */
  hasMap = true
  /** He has looked at it: it stays ready. Who wants the list alone doesn't wait for a map. */
  wasOnMap: boolean
  /** Where the map is to look; the member may have moved it since. */
  camera: Camera | null = null
  position: Position | null = null
  found: Found | null = null
  filter: ListFilter | null = null
  chips: readonly InlineFilterChip[] = []
  pins: readonly Pin[] = []
  /** All in the list's order, and how many of them show. */
  list: readonly NearbyStation[] = []
  shownCount = page
  /** Those that the member has marked; null until they have come. */
  favourites: readonly NearbyStation[] | null = null
  /** Why they haven't. */
  favouritesError: unknown = null

  readonly search: SearchSource

  readonly #areas = new BehaviorSubject<ExtLocationsSearchCircle | null>(null)
  readonly #again = new Subject<void>()
  readonly #answers = new Subject<void>()
  /** The member has moved the map: it stays where he looks. */
  #isMoved = false
  #favourites: readonly Location[] | null = null
  #zoom = 0

  constructor(
    readonly edition: StationMapEdition,
    initialTab: 0 | 1 = 0,
  ) {
    super()
    this.search = edition.search(() => this.#areas.value)
    this.tab = edition.tabs[initialTab]!
    this.wasOnMap = this.tab === 'map'
  }

  /** The place lets members mark stations, and he is one. */
  get hasFavourites() {
    return this.edition.tabs.includes('favorite') && services.get(VyrAuthorizationService).isAuthorized
  }

  override load() {
    // Stations that were seen here open without a network too.
    services.get(NavigationService).prepare(locationDetails)
    const position = services
      .get(GeolocatorService)
      .watchPosition({ distanceFilter: 100 })
      .pipe(shareReplay({ bufferSize: 1, refCount: true }))
    const cameras = combineLatest([
      parameters().watch('MAPS_DEFAULT_CAMERA_POSITION'),
      parameters().watch('MAPS_DEFAULT_CAMERA_ZOOM_LEVEL'),
      // He may take his time with the phone's question.
      race(position, timer(1000).pipe(map(() => null))).pipe(take(1)),
    ])
    this.watch(cameras.pipe(take(1)), ([[latitude, longitude, zoom], ownZoom, own]) => {
      this.position = own
      this.#look(own ? { ...own, zoom: ownZoom } : { latitude: latitude!, longitude: longitude!, zoom: zoom! })
    })
    const moving = combineLatest([position, parameters().watch('MAPS_DEFAULT_CAMERA_ZOOM_LEVEL')])
    this.watchBeside(moving, ([own, zoom]) => {
      const isFirst = own && !this.position
      this.position = own ?? this.position
      if (isFirst && this.camera && !this.#isMoved) this.#look({ ...own, zoom })
      else this.#arrange()
    })

    this.watch(parameters().watch('LOCATIONS_FINDER_MAX_RADIUS').pipe(take(1)), (radius) => {
      this.filter ??= this.edition.filter(radius, (query, sections) => this.#count(query, sections))
    })
    const chips = combineLatest([
      parameters().watch('LOCATIONS_MAP_INLINE_FILTERS'),
      parameters().watch('MOBILE_PAYMENT_ENABLED_ATTRIBUTE'),
      attributesOfStations(),
    ])
    this.watchBeside(chips, ([codes, payment, attributes]) => {
      this.chips = codes.flatMap((code) => {
        const named = code !== payment && attributes.find((one) => one.code === code)
        const selected = this.chips.some((chip) => chip.code === code && chip.selected)
        return named ? [{ code, name: named.name ?? '', selected }] : []
      })
      this.#arrange()
    })

    if (this.hasFavourites) {
      this.favouritesError = null
      const marked = repository().favourites.watch()
      const failed = (error: unknown) => {
        this.favouritesError = error
        this.changed()
      }
      this.watchBeside(marked.pipe(tap({ error: failed })), (all) => {
        this.#favourites = all
        this.#arrange()
      })
    }

    const areas = this.#areas.pipe(
      filter((area) => area !== null),
      distinctUntilChanged((a, b) => a.latitude === b.latitude && a.longitude === b.longitude && a.radius === b.radius),
      // While the finger moves nobody waits for stations.
      debounce(() => timer(this.found ? 300 : 0)),
    )
    const finding = combineLatest([areas, this.#again.pipe(startWith(undefined))]).pipe(
      switchMap(([area]) => whileWanted((signal) => this.#search(area, signal))),
    )
    this.watchBeside(finding, (found) => {
      this.found = found
      this.shownCount = page
      if (!found.isPartial) this.isOutdated = !!found.failure
      this.#arrange()
    })
  }

  override async refresh() {
    const answer = firstValueFrom(this.#answers)
    this.#again.next()
    await Promise.all([
      answer,
      services.get(PartnersRepository).partners.refresh(),
      this.hasFavourites && repository().favourites.refresh(),
    ])
  }

  /** Some may have closed meanwhile. */
  override onResumedShown() {
    this.#again.next()
  }

  /** On the map a finger that goes down moves the map. */
  override get canRefresh() {
    return this.tab !== 'map'
  }

  /** Shows one; on the map first only as much as there is room for. */
  open(id: number, expanded: boolean) {
    showStation(id, expanded)
  }

  /** What is drawn on the map is no control whose taps count by themselves. */
  tapPin(id: number) {
    const item = { type: 'Location', value: String(id) }
    services.find(AnalyticsService)?.logClick({ name: this.edition.pinTap, item })
    this.open(id, false)
  }

  choose(tab: StationTab) {
    this.tab = tab
    this.wasOnMap ||= tab === 'map'
    this.changed()
  }

  /** The map shows something else. */
  look(camera: Camera, size: Size, byMember: boolean) {
    this.#isMoved ||= byMember
    this.#zoom = camera.zoom
    this.#areas.next(circleOf(camera, size))
  }

  /** Back to where the member is, as near as he has it. */
  async showPosition() {
    if (!(await mayLocate())) return
    this.#isMoved = false
    if (this.position) this.#look({ ...this.position, zoom: this.#zoom })
  }

  toggle(chip: InlineFilterChip) {
    this.chips = this.chips.map((one) => (one === chip ? { ...one, selected: !one.selected } : one))
    this.shownCount = page
    this.#arrange()
  }

  narrow(chosen: ListFilter) {
    const before = this.filter && farthest(this.filter.sections)
    this.filter = chosen
    this.shownCount = page
    if (farthest(chosen.sections) !== before) this.#again.next()
    this.#arrange()
  }

  showMore() {
    if (this.shownCount >= this.list.length) return
    this.shownCount += page
    this.changed()
  }

  loseMap() {
    this.hasMap = false
    this.choose('list')
    if (this.camera) this.#look(this.camera)
  }

  /** Without a map it looks as far as the back end lets it. */
  async #look(camera: Camera) {
    this.camera = camera
    this.changed()
    const area = circleOf(camera, { width: innerWidth, height: innerHeight })
    if (this.tab === 'map' && this.hasMap) return
    this.#areas.next(this.hasMap ? area : { ...area, radius: await repository().maximumSearchRadius() })
  }

  async *#search(area: ExtLocationsSearchCircle, signal: AbortSignal): AsyncGenerator<Found> {
    const far = this.filter && farthest(this.filter.sections)
    const circle = far ? { ...area, radius: far } : area
    if (circle.radius > (await repository().maximumSearchRadius())) {
      yield { centre: area, stations: [], isTooLarge: true }
      return this.#answers.next()
    }
    const known = await repository()
      .knownAround(circle)
      .catch(() => [])
    if (known.length) yield { centre: area, stations: known, isPartial: true }
    while (!signal.aborted)
      try {
        yield { centre: area, ...(await repository().fetchAround(circle, { signal })) }
        return this.#answers.next()
      } catch (failure) {
        if (signal.aborted) return
        yield { centre: area, stations: known, failure }
        this.#answers.next()
        await firstValueFrom(this.#nextTry())
      }
  }

  /** As soon as there is a network again, or after a while; only while the member looks. */
  #nextTry() {
    const online = services
      .get(NetworkConnectivityService)
      .watchConnectivity()
      .pipe(
        distinctUntilChanged(),
        filter((connected, at) => connected && at > 0),
      )
    return this.seen.pipe(
      switchMap((seen) => (seen ? merge(online, timer(10_000)) : NEVER)),
      take(1),
    )
  }

  /** How many stations a choice would leave. */
  async #count(query: Parameters<NonNullable<ListFilter['count']>>[0], sections: ListFilter['sections']) {
    const far = farthest(sections)
    const centre = this.found?.centre
    if (!centre) return null
    const stations = far ? (await repository().fetchAround({ ...centre, radius: far })).stations : this.found!.stations
    return evaluate(Location, withDistances(stations, centre), query).length
  }

  /** Puts what was found on the map and into the list, as the member has chosen. */
  #arrange() {
    const { stations = [], centre } = this.found ?? {}
    const chosen = this.chips.filter(({ selected }) => selected)
    const narrowed =
      this.filter && centre ? evaluate(Location, withDistances(stations, centre), filterQuery(this.filter)) : stations
    const all = narrowed.filter((station) => chosen.every(({ code }) => offers(station, code)))
    this.pins = all.flatMap((station) => {
      const place = placeOf(station)
      const { open, closed } = this.edition.pins
      return place ? [{ ...place, id: station.locationId, picture: isOpen(station) ? open : closed }] : []
    })
    this.list = this.#ordered(all)
    this.favourites = this.#favourites && this.#ordered(evaluate(Location, this.#favourites, { sort: this.#sort }))
    this.changed()
  }

  get #sort() {
    return (this.filter && filterQuery(this.filter).sort) ?? []
  }

  /** The nearest first, unless the member wants another order or nobody knows where he is. */
  #ordered(stations: readonly Location[]) {
    const [first] = this.#sort
    if (this.position && (!first || first[0] === 'helperDistance')) return byDistance(stations, this.position)
    return stations.map((station) => ({ station, distance: Number.POSITIVE_INFINITY }))
  }
}

/** The distance by which they are narrowed is that from the middle of the map. */
const withDistances = (stations: readonly Location[], centre: Position) =>
  stations.map((station) => {
    const place = placeOf(station)
    return new Location({ ...station, helperDistance: place && distanceBetween(centre, place) })
  })
