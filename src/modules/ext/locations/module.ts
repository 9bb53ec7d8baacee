import { type Module, page, sheetPage } from '../../../core/module'
import {
  extLocationsMapLegend,
  locationDetails,
  locationDetection,
  locationScanner,
  stationFinder,
} from '../../locations/routes'
import { StationsEdition } from '../../locations/stationsEdition'

const screens = () => import('./screens')

export const extLocationsModule: Module = {
  name: 'ext/locations',
  services: (services) => services.lazy(StationsEdition, () => new StationsEdition({ holdsAll: false })),
  pages: [
    page(stationFinder, async () => (await screens()).ExtStationFinderScreen),
    page(locationDetection, async () => (await screens()).ExtLocationDetectionScreen),
    page(locationScanner, async () => (await screens()).ExtLocationScannerScreen),
  ],
  sheets: [
    sheetPage(locationDetails, async () => (await screens()).ExtLocationDetailsSheet),
    sheetPage(extLocationsMapLegend, async () => (await screens()).ExtLocationsMapLegendSheet),
  ],
}
