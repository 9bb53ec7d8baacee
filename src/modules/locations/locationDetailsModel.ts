import { combineLatest, concat, from, map, type Observable, of, switchMap } from 'rxjs'
import { distanceBetween, GeolocatorService, type Position } from '../../core/device/geolocator'
import { LauncherService } from '../../core/device/launcher'
import { showErrorDialog, showQuestion } from '../../core/dialogs/dialogs'
import { NoDataError } from '../../core/errors'
import { checkMember } from '../../core/navigation/checkMember'
import { attributesOfStations } from '../../core/reference/filterOptions'
import { ParametersService } from '../../core/reference/parametersService'
import { PartnersRepository, type VyrPartnerDatabaseModel } from '../../core/reference/partners'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { attributePictures } from './attributePictures'
import { GoogleDistanceMatrixService, type RoadDistance } from './googleDistanceMatrixService'
import type { Location } from './location'
import { LocationsRepository } from './locationsRepository'
import { type Offered, offered, phoneOf, placeOf } from './stationFacts'

/** As the crow flies until the road is known, or where nobody knows it. */
export interface TravelEstimate extends RoadDistance {
  byRoad: boolean
}

/** Of the services that begin so, only the one that the programme has set shows. */
const mobilePayment = 'Service_MP_16'

export class LocationDetailsSheetModel extends FreshScreenModel {
  station: Location | null = null
  partner: VyrPartnerDatabaseModel | null = null
  estimate: TravelEstimate | null = null
  #attributes: readonly Offered[] = []
  #payment = mobilePayment
  #pictures: ReadonlyMap<string, string> = new Map()
  readonly #id: number

  constructor({ locationId }: { locationId: number }) {
    super()
    this.#id = locationId
    // A list knows enough to begin with. The rest may have to wait for the network.
    this.follow({
      ask: () => this.#stations.location.refreshIfOld(this.#id),
      every: 5000,
      isDecided: () => this.busy || !!this.error || this.isComplete,
    })
  }

  override load() {
    const station = this.#stations.location.watch(this.#id)
    this.watch(station, (station) => {
      this.station = station
      if (!station) throw new NoDataError('No station')
      this.error = null
    })
    const partner = station.pipe(
      switchMap((station) => (station?.partnerCode ? this.#partners.partner.watch(station.partnerCode) : of(null))),
    )
    this.watchBeside(partner, (partner) => {
      this.partner = partner
    })
    this.watchBeside(attributesOfStations(), (all) => {
      this.#attributes = all
    })
    this.watchBeside(attributePictures(), (pictures) => {
      this.#pictures = pictures
    })
    this.watchBeside(services.get(ParametersService).watch('MOBILE_PAYMENT_ENABLED_ATTRIBUTE'), (code) => {
      this.#payment = code
    })
    const position = services.get(GeolocatorService).watchPosition({ distanceFilter: 20, seen: this.seen })
    this.watchBeside(combineLatest([station, position]).pipe(switchMap(estimateOf)), (estimate) => {
      this.estimate = estimate
    })
  }

  override get analyticsItem() {
    return { type: 'Location', value: String(this.#id) }
  }

  /** All is there that is known of it. */
  get isComplete() {
    return this.station?.detailsLoaded === true
  }

  offered(kind: string) {
    const all = this.#attributes.filter(
      ({ code }) => code.startsWith(kind) && (!code.startsWith(mobilePayment) || code === this.#payment),
    )
    return offered(this.station!, all).map((one) => ({ ...one, imageId: this.#pictures.get(one.code) ?? null }))
  }

  toggleFavourite() {
    const station = this.station!
    if (checkMember(t('locations.details.guest.favorite')))
      this.#stations.setFavourite(station.locationId, !station.favorite).catch(showErrorDialog)
  }

  call() {
    const number = phoneOf(this.station!)
    if (number) services.get(LauncherService).launchPhoneCall(number)
  }

  async navigate(asksFirst: boolean) {
    const words = 'ext.locations.details.navigation'
    const place = placeOf(this.station!)
    if (!place) return
    const sure =
      !asksFirst ||
      (await showQuestion({
        title: t(`${words}.title`),
        message: t(`${words}.message`, { appName: document.title }),
        confirmLabel: t(`${words}.open`),
        cancelLabel: t(`${words}.cancel`),
      }))
    if (sure) await services.get(LauncherService).launchNavigation(place, this.station!.name ?? '')
  }

  get #stations() {
    return services.get(LocationsRepository)
  }
  get #partners() {
    return services.get(PartnersRepository)
  }
}

function estimateOf([station, position]: [Location | null, Position | null]): Observable<TravelEstimate | null> {
  const place = station && placeOf(station)
  if (!place || !position) return of(null)
  const straight = { distance: distanceBetween(position, place), duration: null, byRoad: false }
  const road = from(services.get(GoogleDistanceMatrixService).drivingEstimate(position, place))
  return concat(of(straight), road.pipe(map((found) => (found ? { ...found, byRoad: true } : straight))))
}
