import { locationDetectionScreen } from './locationDetectionScreen'
import { locationScannerScreen } from './locationScannerScreen'

export const LocationDetectionScreen = locationDetectionScreen({
  words: 'locations.detection',
  found: 'ext/location_detection_found',
  notFound: 'core/error_small',
  forPayment: false,
})

export const LocationScannerScreen = locationScannerScreen('locations.scanner.title', 'locations.scanner.invalid_code')
