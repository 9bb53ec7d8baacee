import { useContext } from 'react'
import { delay, filter, from, type ObservableInput, of, Subscription, switchMap } from 'rxjs'
import { GeolocatorService } from '../../core/device/geolocator'
import { LauncherService } from '../../core/device/launcher'
import { inShell } from '../../core/device/shell/inShell'
import { formatAddress } from '../../core/format/address'
import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { lookup, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Animation, type AnimationName } from '../../core/ui/pictures/Animation'
import type { PictureName } from '../../core/ui/pictures/Picture'
import { Ring } from '../../core/ui/Spinner'
import { PageBody } from '../../core/ui/screens/PageBody'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { ViewKey } from '../../core/ui/viewKey'
import { detectStation, type NotFound } from './detectStation'
import type { Location } from './location'
import styles from './locationDetectionScreen.module.css'
import { LocationsRepository } from './locationsRepository'
import { type LocationDetectionArguments, locationChoose, locationDetection, locationScanner } from './routes'
import { takesMobilePayment } from './stationFacts'

/** What tells the editions of the screen apart. */
export interface DetectionEdition {
  words: 'ext.locations.detection' | 'locations.detection'
  /** Plays while the phone looks; without one, a ring turns. */
  searching?: AnimationName
  found: PictureName
  notFound: PictureName
  /** What ends the keys of the ways on when no station was found. */
  views: { scan: string; permissions: string; cancel: string }
  /** Only a station that takes mobile payment will do. */
  forPayment: boolean
}

type State = 'searching' | 'locationFound' | 'locationNotAvailable' | 'locationNotFound'

export class LocationDetectionScreenModel extends VyrScreenModel {
  state: State = 'searching'
  station: Location | null = null
  reason: NotFound = 'unknown'
  #run = Subscription.EMPTY

  constructor(
    readonly texts: LocationDetectionArguments,
    readonly close: Close<Location>,
    readonly forPayment: boolean,
  ) {
    super()
  }

  override load() {
    this.#show('searching')
    this.#settle(detectStation())
  }

  override get step() {
    return this.state
  }

  /** He may have come from the settings. */
  override async onResumedShown() {
    if (this.error) return this.reload()
    if (this.state !== 'locationNotFound' || !['off', 'denied'].includes(this.reason)) return
    if ((await services.get(GeolocatorService).checkPermission()) === 'granted') this.reload()
  }

  /** The code at the pump says it too. */
  scan() {
    return this.#ask(locationScanner)
  }

  choose() {
    return this.#ask(locationChoose)
  }

  async #ask(page: Route<void, Location>) {
    const station = await services.get(NavigationService).pushForResult(page)
    if (station) this.#settle(of(station))
  }

  openSettings() {
    if (this.reason === 'off') services.get(GeolocatorService).openLocationSettings()
    else services.get(LauncherService).openAppSettings()
  }

  /** Whatever was under way before ends: there is one answer. */
  #settle(answer: ObservableInput<Location | NotFound | null>) {
    this.#run.unsubscribe()
    this.#run = from(answer)
      .pipe(
        switchMap(async (found) => {
          if (!found || typeof found === 'string') {
            this.reason = found ?? 'unknown'
            return this.#show('locationNotFound')
          }
          const payment = await services.get(ParametersService).get('MOBILE_PAYMENT_ENABLED_ATTRIBUTE')
          const willDo = (station: Location) => !this.forPayment || takesMobilePayment(station, payment)
          this.station = await services.get(LocationsRepository).settle(found, willDo)
          return this.#show(willDo(this.station) ? 'locationFound' : 'locationNotAvailable')
        }),
        filter((state) => state === 'locationFound'),
        // He reads which one it is.
        delay(2000),
      )
      .subscribe({ next: () => this.close(this.station!), error: (error) => this.fail(error) })
    this.own(() => this.#run.unsubscribe())
  }

  #show(state: State) {
    this.state = state
    this.changed()
    return state
  }
}

const screen = locationDetection.key
const messages = {
  off: 'np_gps_available',
  denied: 'no_gps_permission',
  inexact: 'message',
  unknown: 'message',
} as const

interface Props {
  model: LocationDetectionScreenModel
  edition: DetectionEdition
}

interface CancelProps extends Pick<Props, 'model'>, Pick<DetectionEdition, 'words'> {
  view: string
}

const CancelButton = ({ model, words, view }: CancelProps) => (
  <Button look="outlined" name="cancel_button" data-key={`${screen}_${view}`} onClick={() => model.close()}>
    {lookup(`${words}.cancel`) ?? t('core.common.cancel')}
  </Button>
)

const Searching = ({ model, edition: { words, searching } }: Props) => (
  <PageBody className={styles.searching} aria-busy="true">
    <div role="status" data-key={`${screen}_${searching ? 'detecting_animation' : 'loading_indicator'}`}>
      {searching ? <Animation name={searching} loop /> : <Ring size={40} />}
      <p>{model.texts.progressText ?? t(`${words}.progress`)}</p>
    </div>
    <CancelButton model={model} words={words} view="cancel_button" />
  </PageBody>
)

const Missing = ({ model, edition: { words, notFound, views } }: Props) => (
  <StateView
    picture={notFound}
    title={model.texts.notFoundText ?? t(`${words}.not_found.title`)}
    message={t(
      model.reason === 'inexact'
        ? 'ext.locations.detection.not_found.inexact'
        : `${words}.not_found.${messages[model.reason]}`,
    )}
  >
    <Button name="location_scan_button" data-key={`${screen}_${views.scan}`} onClick={() => model.scan()}>
      {t(`${words}.scan_code`)}
    </Button>
    {model.texts.showChooseButton && words === 'locations.detection' && (
      <Button
        look="outlined"
        name="location_choose_button"
        data-key={`${screen}_choose_button`}
        onClick={() => model.choose()}
      >
        {t('locations.detection.choose_manually')}
      </Button>
    )}
    <Button
      look="outlined"
      name="try_again_button"
      data-key={`${screen}_try_again_button`}
      onClick={() => model.reload()}
    >
      {t(`${words}.try_again`)}
    </Button>
    {/* A browser opens none. */}
    {inShell && model.reason !== 'unknown' && (
      <Button
        look="outlined"
        name={model.reason === 'off' ? 'settings_button' : 'permissions_button'}
        data-key={`${screen}_${model.reason === 'off' ? 'settings_button' : views.permissions}`}
        onClick={() => model.openSettings()}
      >
        {t(`${words}.settings`)}
      </Button>
    )}
    <CancelButton model={model} words={words} view={views.cancel} />
  </StateView>
)

const where = ({ address, name }: Location) =>
  (address && formatAddress(address, { includePostalCode: true, separator: ', ' })) || (name ?? '')

const Unavailable = ({ model, edition: { notFound } }: Props) => (
  <StateView
    picture={notFound}
    title={t('ext.locations.detection.not_available.title')}
    message={t('ext.locations.detection.not_available.message', { location: where(model.station!) })}
  >
    <Button name="cancel_button" view="close_button" onClick={() => model.close()}>
      {t('ext.locations.detection.close')}
    </Button>
  </StateView>
)

const Found = ({ model, edition: { words, found } }: Props) => (
  <StateView
    picture={found}
    title={model.texts.foundText ?? t(`${words}.found_title`)}
    lines={{ address: where(model.station!) }}
  />
)

/** Where each has the keys of its parts. */
const keys: Partial<Record<State, string>> = {
  locationFound: 'found',
  locationNotAvailable: 'not_available',
  locationNotFound: 'not_found',
}

const views = {
  searching: Searching,
  locationFound: Found,
  locationNotAvailable: Unavailable,
  locationNotFound: Missing,
}

/** Finds the station at which the member stands, for whoever asks where he is. */
export const locationDetectionScreen = (edition: DetectionEdition) =>
  defineScreen({
    model: (args: LocationDetectionArguments, close: Close<Location>) =>
      new LocationDetectionScreenModel(args, close, edition.forPayment),
    title: () => '',
    bar: 'close',
    kind: 'form',
    body: ({ model }) => {
      const View = views[model.state]
      const page = useContext(ViewKey)
      const part = keys[model.state]
      return (
        <ViewKey value={part ? `${page}_${part}` : page}>
          <View model={model} edition={edition} />
        </ViewKey>
      )
    },
  })
