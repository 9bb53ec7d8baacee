import {
  AttributionControl,
  type ExpressionSpecification,
  type GeoJSONSource,
  Map as MapView,
  type StyleSpecification,
  setWorkerUrl,
} from 'maplibre-gl'
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs?worker&url'
import { Subscription, switchMap } from 'rxjs'
import 'maplibre-gl/dist/maplibre-gl.css'
import { type PictureName, pictureSizes } from '../../../assets/catalogue/pictureSizes'
import { MapDefaultsConfig } from '../../core/configuration'
import type { Position } from '../../core/device/geolocator'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { cmsImages } from '../../core/ui/pictures/cmsImages'
import { aliasNow, pictureAddress } from '../../core/ui/pictures/Picture'
import type { Camera, Size } from './camera'

setWorkerUrl(workerUrl)

export interface Pin extends Position {
  id: number
  picture: PictureName
}

interface Options {
  camera: Camera
  /** The member looks elsewhere, or the map does so for him. */
  moved: (camera: Camera, size: Size, byMember: boolean) => void
  tapped: (id: number) => void
}

const dark = matchMedia('(prefers-color-scheme: dark)')
const bases = import.meta.glob<{ default: StyleSpecification }>('../../../assets/out/map/*.json')
const base = async () =>
  (await bases[`../../../assets/out/map/maps_style_${dark.matches ? 'dark' : 'light'}.json`]!()).default

// The map counts its zoom on tiles of 512 pixels.
const zoomOf = ({ zoom }: Camera) => zoom - 1

type Points = GeoJSON.FeatureCollection<GeoJSON.Point>
const points = <P extends Position>(places: readonly P[], properties: (place: P) => GeoJSON.GeoJsonProperties) =>
  ({
    type: 'FeatureCollection',
    features: places.map((place) => ({
      type: 'Feature',
      geometry: { type: 'Point', coordinates: [place.longitude, place.latitude] },
      properties: properties(place),
    })),
  }) satisfies Points

const none = points([], () => null)

/** How far down a pin may stand once it was tapped: its station's sheet covers the rest. */
function lowest({ clientHeight }: Element) {
  const sheet = Number.parseFloat(getComputedStyle(document.body).getPropertyValue('--lowSheet'))
  // As high as the pin itself, where there is hardly any room.
  return Math.max(60, clientHeight - sheet - 16)
}

const cluster = (size: string | number): PictureName => `google/map_cluster_${size}` as PictureName
const clusterPicture = [
  'step',
  ['get', 'point_count'],
  cluster(2),
  ...[3, 4, 5, 6, 7, 8, 9, 10].flatMap((count) => [count, cluster(count)]),
  ...[11, 20, 50, 100].flatMap((count) => [count, cluster(`${count === 11 ? 10 : count}_plus`)]),
] as unknown as ExpressionSpecification

// Names of towns stay readable beneath them.
const always = { 'icon-allow-overlap': true, 'icon-ignore-placement': true } as const

/** Fetches what the map is drawn with. */
export const prepareMap = () => base()

/** Draws what lies there for the map, in the size of the app's own picture and as sharp as the screen. */
async function draw(name: PictureName, address: string) {
  const [width, height] = pictureSizes[name]
  const image = new Image(width * devicePixelRatio, height * devicePixelRatio)
  image.src = address
  await image.decode()
  const canvas = new OffscreenCanvas(image.width, image.height)
  const context = canvas.getContext('2d')!
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return context.getImageData(0, 0, canvas.width, canvas.height)
}

/** The map with the stations on it. Those that lie too near to each other stand together under their number. */
export class StationMap {
  readonly #map: MapView
  #stations: Points = none
  #here: Points = none
  #replacements = new Subscription()

  /** Throws where the phone can't draw it. */
  static async open(container: HTMLElement, options: Options) {
    const [style] = await Promise.all([base(), document.fonts.load('500 24px Corvane')])
    return new StationMap(container, style, options)
  }

  private constructor(container: HTMLElement, style: StyleSpecification, { camera, moved, tapped }: Options) {
    const map = new MapView({
      container,
      style: this.#complete(style),
      center: [camera.longitude, camera.latitude],
      zoom: zoomOf(camera),
      minZoom: 3,
      maxZoom: 18,
      dragRotate: false,
      touchPitch: false,
      pitchWithRotate: false,
      fadeDuration: 0,
      attributionControl: false,
      locale: { 'Map.Title': t('ext.locations.list.tab_map') },
    })
    this.#map = map
    map.touchZoomRotate.disableRotation()
    map.keyboard.disableRotation()
    map.addControl(new AttributionControl({ compact: false }), 'bottom-left')
    map.setMissingStyleImageResolver(async (name) => {
      if (name in pictureSizes) await this.#addPicture(name as PictureName)
    })
    const tell = (event?: { originalEvent?: unknown }) => {
      const { lat, lng } = map.getCenter()
      const { clientWidth: width, clientHeight: height } = container
      moved({ latitude: lat, longitude: lng, zoom: map.getZoom() + 1 }, { width, height }, !!event?.originalEvent)
    }
    map.on('style.load', this.#fill)
    map.on('move', tell)
    map.on('resize', tell)
    map.on('click', ({ point }) => {
      const [found] = map.queryRenderedFeatures(point, { layers: ['stations', 'clusters'] })
      if (found?.geometry.type !== 'Point') return
      const [longitude, latitude] = found.geometry.coordinates as [number, number]
      if (found.layer.id === 'stations') {
        const { y } = map.project([longitude, latitude])
        map.panBy([0, Math.max(0, y - lowest(container))])
        tapped(found.properties.id)
      } else this.show({ latitude, longitude }, map.getZoom() + 1 + 2)
    })
    dark.addEventListener('change', this.#restyle)
    tell()
  }

  /** Goes to a place; as near as before, unless it is said how near. */
  show({ latitude, longitude }: Position, zoom = this.#map.getZoom() + 1) {
    this.#map.easeTo({ center: [longitude, latitude], zoom: zoom - 1, duration: 500 })
  }

  setStations(pins: readonly Pin[]) {
    this.#stations = points(pins, ({ id, picture }) => ({ id, picture }))
    this.#fill()
  }

  /** Where the member is; null: nobody knows. */
  setPosition(position: Position | null) {
    this.#here = points(position ? [position] : [], () => null)
    this.#fill()
  }

  /** Nothing to fill yet: it is done once the style is there. */
  readonly #fill = () => {
    this.#map.getSource<GeoJSONSource>('stations')?.setData(this.#stations)
    this.#map.getSource<GeoJSONSource>('here')?.setData(this.#here)
  }

  /** The app's own picture at once, and what the editors have put in its place as soon as it is here. */
  async #addPicture(name: PictureName) {
    const map = this.#map
    const own = await draw(name, pictureAddress(name, dark.matches))
    if (!map.hasImage(name)) map.addImage(name, own, { pixelRatio: devicePixelRatio })
    const images = cmsImages()
    const alias = aliasNow(name, dark.matches)
    const replacement = images
      ?.watchReplacement(alias)
      .pipe(switchMap(() => draw(name, images.ready(alias)!)))
      // Nearly always there is none.
      .subscribe({ next: (picture) => map.updateImage(name, picture).triggerRepaint(), error: () => undefined })
    this.#replacements.add(replacement)
  }

  remove() {
    this.#replacements.unsubscribe()
    dark.removeEventListener('change', this.#restyle)
    this.#map.remove()
  }

  readonly #restyle = async () => {
    const style = this.#complete(await base())
    this.#replacements.unsubscribe()
    this.#replacements = new Subscription()
    for (const name of this.#map.listImages()) this.#map.removeImage(name)
    this.#map.setStyle(style, { diff: false })
  }

  #complete(style: StyleSpecification): StyleSpecification {
    const { tiles, attribution } = services.get(MapDefaultsConfig)
    const isTogether: ExpressionSpecification = ['has', 'point_count']
    return {
      ...style,
      sources: {
        map: {
          type: 'vector',
          tiles: [tiles.startsWith('/') ? location.origin + tiles : tiles],
          maxzoom: 14,
          attribution,
        },
        stations: { type: 'geojson', data: none, cluster: true, clusterRadius: 62, clusterMaxZoom: 16 },
        here: { type: 'geojson', data: none },
      },
      layers: [
        ...style.layers,
        {
          id: 'clusters',
          type: 'symbol',
          source: 'stations',
          filter: isTogether,
          layout: { 'icon-image': clusterPicture, ...always },
        },
        {
          id: 'stations',
          type: 'symbol',
          source: 'stations',
          filter: ['!', isTogether],
          layout: { 'icon-image': ['get', 'picture'], 'icon-anchor': 'bottom', ...always },
        },
        {
          id: 'here',
          type: 'symbol',
          source: 'here',
          layout: { 'icon-image': 'ext/location_marker' satisfies PictureName, ...always },
        },
      ],
    }
  }
}
