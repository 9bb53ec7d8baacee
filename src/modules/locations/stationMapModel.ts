import {
  BehaviorSubject,
  combineLatest,
  filter,
  firstValueFrom,
  map,
  type Observable,
  race,
  Subject,
  shareReplay,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs'
import { AnalyticsService } from '../../core/analytics'
import { type DatabaseQuery, evaluate } from '../../core/database/query'
import { distanceBetween, GeolocatorService, type Position } from '../../core/device/geolocator'
import { type Layer, NavigationService } from '../../core/navigation/navigationService'
import { attributesOfStations } from '../../core/reference/filterOptions'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { VyrAuthorizationService } from '../../core/session'
import { filterQuery, type ListFilter } from '../../core/ui/filters/listFilter'
import type { SearchSource } from '../../core/ui/lists/searchSource'
import type { PictureName } from '../../core/ui/pictures/Picture'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { type Camera, circleOf, type Size } from './camera'
import type { Found, Looking } from './findStations'
import { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { mayLocate } from './mayLocate'
import { byDistance, type ExtLocationsSearchCircle, type NearbyStation } from './nearbyStations'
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

const page = 10
/** By then a station's sheet stands there, or the ring takes all taps until it does. */
const untilShown = 300
const repository = () => services.get(LocationsRepository)
const parameters = () => services.get(ParametersService)

export type StationTab = 'map' | 'list' | 'favorite'

/** What tells the screens that have stations on a map apart. */
export interface StationMapEdition {
  /** Begins the keys of its texts. */
  words: 'ext.locations.list' | 'locations.list' | 'locations.choose'
  /** Begin the keys of its views. */
  view: { page: string; header: string }
  tabs: readonly StationTab[]
  pins: { open: PictureName; closed: PictureName }
  /** Under this name analytics count the taps on pins. */
  pinTap: 'locations_marker_tap' | 'location_choose_marker_tap'
  row: StationRow
  filter: (radius: number, count: ListFilter['count']) => ListFilter
  /** Gives the stations, as long as somebody watches. */
  find: (looking: Looking) => Observable<Found>
  chips: {
    /** What analytics call them. */
    itemType: 'LocationInlineFilter' | 'Location inline filter'
    /** They say what is on the map; the list stays as it is. */
    forMapAlone?: true
    /** Mobile payment has one too, where the editors want it. */
    withPayment?: true
  }
  /** `where` says where the member looks, and `open` what a tap on a station does here. */
  search: (where: () => ExtLocationsSearchCircle | null, open: (id: number) => void) => SearchSource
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
  /** He lets the app know where he is, though the phone may still have to find out. */
  isLocatable = false
  found: Found | null = null
  filter: ListFilter | null = null
  chips: readonly InlineFilterChip[] = []
  pins: readonly Pin[] = []
  /** All in the list's order, and how many of them show. */
  list: readonly NearbyStation[] = []
  shownCount = page
  /** Those of them that the member has marked. */
  favourites: readonly NearbyStation[] = []

  readonly search: SearchSource

  readonly #areas = new BehaviorSubject<ExtLocationsSearchCircle | null>(null)
  readonly #again = new Subject<void>()
  readonly #answers = new Subject<void>()
  #onMap: readonly Location[] = []
  /** The member has moved the map: it stays where he looks. */
  #isMoved = false
  #tapped: { over: readonly Layer[]; time: number } | undefined
  #zoom = 0

  constructor(
    readonly edition: StationMapEdition,
    initialTab: 0 | 1 = 0,
  ) {
    super()
    this.search = edition.search(
      () => this.#areas.value,
      (id) => this.open(id, true),
    )
    this.tab = edition.tabs[initialTab]!
    this.wasOnMap = this.tab === 'map'
  }

  /** Nobody can say yet that there are none. */
  get isSearching() {
    return !this.found || (this.found.isPartial && !this.list.length)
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
      // He wants to see what is near him.
      .watchPosition({ again: true, distanceFilter: 100, seen: this.seen })
      .pipe(shareReplay({ bufferSize: 1, refCount: true }))
    const cameras = combineLatest([
      parameters().watch('MAPS_DEFAULT_CAMERA_POSITION'),
      parameters().watch('MAPS_DEFAULT_CAMERA_ZOOM_LEVEL'),
      // He may take his time with the phone's question.
      race(position, timer(1000).pipe(map(() => null))).pipe(take(1)),
    ])
    this.watch(cameras.pipe(take(1)), ([[latitude, longitude, zoom], ownZoom, own]) => {
      this.position = own
      this.#moveTo(own ? { ...own, zoom: ownZoom } : { latitude: latitude!, longitude: longitude!, zoom: zoom! })
    })
    const moving = combineLatest([position, parameters().watch('MAPS_DEFAULT_CAMERA_ZOOM_LEVEL')])
    const permissions = position.pipe(
      startWith(null),
      switchMap(() => services.get(GeolocatorService).checkPermission()),
    )
    this.watchBeside(permissions, (permission) => {
      this.isLocatable = permission === 'granted'
    })
    this.watchBeside(moving, ([own, zoom]) => {
      const isFirst = own && !this.position
      this.position = own ?? this.position
      if (isFirst && this.camera && !this.#isMoved) this.#moveTo({ ...own, zoom })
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
        const named =
          (this.edition.chips.withPayment || code !== payment) && attributes.find((one) => one.code === code)
        const selected = this.chips.some((chip) => chip.code === code && chip.selected)
        return named ? [{ code, name: named.name ?? '', selected }] : []
      })
      this.#arrange()
    })

    const areas = this.#areas.pipe(
      filter((area) => area !== null),
      // He may want those that are farther away than he sees, or only nearer ones.
      map((area) => ({ ...area, radius: (this.filter && farthest(this.filter.sections)) || area.radius })),
    )
    this.watchBeside(this.edition.find({ areas, again: this.#again, seen: this.seen }), (found) => {
      // Whoever has marked one of them stays where he is in the list.
      if (found.centre !== this.found?.centre) this.shownCount = page
      this.found = found
      if (!found.isPartial) this.isOutdated = !!found.failure
      this.#arrange()
      if (!found.isPartial) this.#answers.next()
    })
  }

  override async refresh() {
    const answer = firstValueFrom(this.#answers)
    this.#again.next()
    await Promise.all([answer, repository().refreshKnown(), services.get(PartnersRepository).partners.refresh()])
  }

  /** At once, when the member doesn't want to wait for the next try. */
  retry() {
    // Where there is nothing to show, the page says that it looks again.
    if (!this.list.length) this.found = null
    this.changed()
    this.#again.next()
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

  /**
   * What is drawn on the map is no control whose taps count by themselves. Of two at once the first one does: under two
   * sheets the map would lie out of reach. A tap that finds a sheet there has already closed it.
   */
  tapPin(id: number) {
    const over = services.get(NavigationService).layers()
    if (this.#tapped?.over === over && performance.now() - this.#tapped.time < untilShown) return
    this.#tapped = { over, time: performance.now() }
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
    this.isLocatable = await mayLocate()
    this.changed()
    if (!this.isLocatable) return
    this.#isMoved = false
    if (this.position) this.#moveTo({ ...this.position, zoom: this.#zoom })
  }

  toggle(chip: InlineFilterChip) {
    this.chips = this.chips.map((one) => (one === chip ? { ...one, selected: !one.selected } : one))
    this.shownCount = page
    this.#arrange()
  }

  narrow(chosen: ListFilter) {
    this.filter = chosen
    this.shownCount = page
    this.#areas.next(this.#areas.value)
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
    if (this.camera) this.#moveTo(this.camera)
  }

  /** Until the map is there the screen says how much he sees; without one it is as much as the back end lets him. */
  async #moveTo(camera: Camera) {
    this.camera = camera
    this.changed()
    const area = circleOf(camera, { width: innerWidth, height: innerHeight })
    this.#areas.next(this.hasMap ? area : { ...area, radius: await repository().maximumSearchRadius() })
  }

  /** How many stations a choice would leave. */
  async #count(query: Parameters<NonNullable<ListFilter['count']>>[0], sections: ListFilter['sections']) {
    if (!this.found) return null
    const { stations, centre } = this.found
    const far = farthest(sections)
    const all = far && centre ? (await repository().fetchAround({ ...centre, radius: far })).stations : stations
    return fitting(all, query, centre ?? this.position).length
  }

  /** Puts what was found on the map and into the list, as the member has chosen. */
  #arrange() {
    const { stations = [], centre = this.position } = this.found ?? {}
    const { sort = [], ...conditions } = this.filter ? filterQuery(this.filter) : {}
    const narrowed = fitting(stations, conditions, centre)
    const chosen = this.chips.filter(({ selected }) => selected)
    const onMap = chosen.length
      ? narrowed.filter((station) => chosen.every(({ code }) => offers(station, code)))
      : narrowed
    this.#mark(onMap)
    this.list = this.#ordered(this.edition.chips.forMapAlone ? narrowed : onMap, sort)
    this.favourites = this.hasFavourites ? this.list.filter(({ station }) => station.favorite) : []
    this.changed()
  }

  /** While the same stations are on the map, it has nothing to draw anew. */
  #mark(stations: readonly Location[]) {
    if (stations.length === this.#onMap.length && stations.every((one, at) => one === this.#onMap[at])) return
    this.#onMap = stations
    this.pins = stations.flatMap((station) => {
      const place = placeOf(station)
      const { open, closed } = this.edition.pins
      return place ? [{ ...place, id: station.locationId, picture: isOpen(station) ? open : closed }] : []
    })
  }

  /** The nearest first, unless the member wants another order or nobody knows where he is. */
  #ordered(stations: readonly Location[], sort: NonNullable<DatabaseQuery['sort']>) {
    const isByDistance = !sort[0] || sort[0][0] === 'helperDistance'
    if (isByDistance && (this.position || sort[0])) return byDistance(stations, this.position)
    return evaluate(Location, stations, { sort }).map((station) => ({ station, distance: Number.POSITIVE_INFINITY }))
  }
}

/** Those that the query wants, which may ask how far they are from the middle of the map or from the member. */
function fitting(stations: readonly Location[], query: DatabaseQuery, from: Position | null) {
  if (!query.filter || !from) return evaluate(Location, stations, query)
  // Whole copies of some thousand stations would take their time.
  const placed = stations.map((station) => {
    const place = placeOf(station)
    return Object.assign(Object.create(station), { helperDistance: place && distanceBetween(from, place) })
  })
  return evaluate<Location>(Location, placed, query).map((one): Location => Object.getPrototypeOf(one))
}
