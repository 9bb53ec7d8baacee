import '../assets/out/theme.css'
import '../src/core/ui/theme/base.css'
import { MapDefaultsConfig } from '../src/core/configuration'
import { services } from '../src/core/services'
import { StationMap } from '../src/modules/locations/stationMap'

services.lazy(MapDefaultsConfig, () => new MapDefaultsConfig({ tiles: '/tiles/{z}/{x}/{y}.pbf', attribution: 'Bench' }))

/** In rings around the middle, so that some stand together and some alone at each zoom. */
const pins = Array.from({ length: Number(location.hash.slice(1)) }, (_, at) => ({
  id: at,
  picture: at % 9 ? ('ext/location_pin_open' as const) : ('ext/location_pin_closed' as const),
  latitude: 50.9375 + Math.cos(at * 2.4) * 0.011 * Math.sqrt(at),
  longitude: 6.9603 + Math.sin(at * 2.4) * 0.017 * Math.sqrt(at),
}))

const map = await StationMap.open(document.getElementById('map')!, {
  camera: { latitude: 50.9375, longitude: 6.9603, zoom: 11 },
  moved: () => {},
  tapped: () => {},
})
map.setStations(pins)
Object.assign(globalThis, { ready: true })
