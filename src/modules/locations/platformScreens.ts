import { locationDetectionScreen } from './locationDetectionScreen'
import { locationScannerScreen } from './locationScannerScreen'

export const LocationDetectionScreen = locationDetectionScreen({
  words: 'locations.detection',
  searching: 'locations/detection',
  found: 'ext/location_detection_found',
  notFound: 'core/error_small',
  views: { scan: 'scan_button', permissions: 'permissions_button', cancel: 'cancel_button' },
  forPayment: false,
})

export const LocationScannerScreen = locationScannerScreen({
  title: 'locations.scanner.title',
  invalid: 'locations.scanner.invalid_code',
  view: 'scanner_widget',
})
