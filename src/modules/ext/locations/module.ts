import { type Module, page, sheetPage } from '../../../core/module'
import { locationDetails, locationDetection, locationScanner } from '../../locations/routes'

export const extLocationsModule: Module = {
  name: 'ext/locations',
  pages: [
    page(locationDetection, async () => (await import('./ExtLocationDetectionScreen')).ExtLocationDetectionScreen),
    page(locationScanner, async () => (await import('./ExtLocationScannerScreen')).ExtLocationScannerScreen),
  ],
  sheets: [sheetPage(locationDetails, async () => (await import('./ExtLocationDetailsSheet')).ExtLocationDetailsSheet)],
}
