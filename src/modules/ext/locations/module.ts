import { type Module, page, sheetPage } from '../../../core/module'
import { LocationsRepository } from '../../locations/locationsRepository'
import {
  extLocationsMapLegend,
  locationDetails,
  locationDetection,
  locationScanner,
  stationFinder,
} from '../../locations/routes'

export const extLocationsModule: Module = {
  name: 'ext/locations',
  services: (services) => services.lazy(LocationsRepository, () => new LocationsRepository()),
  pages: [
    page(stationFinder, async () => (await import('./ExtStationFinderScreen')).ExtStationFinderScreen),
    page(locationDetection, async () => (await import('./ExtLocationDetectionScreen')).ExtLocationDetectionScreen),
    page(locationScanner, async () => (await import('./ExtLocationScannerScreen')).ExtLocationScannerScreen),
  ],
  sheets: [
    sheetPage(locationDetails, async () => (await import('./ExtLocationDetailsSheet')).ExtLocationDetailsSheet),
    sheetPage(
      extLocationsMapLegend,
      async () => (await import('./ExtLocationsMapLegendSheet')).ExtLocationsMapLegendSheet,
    ),
  ],
}
