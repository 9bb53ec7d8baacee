import { locationScannerScreen } from '../../locations/locationScannerScreen'

export const ExtLocationScannerScreen = locationScannerScreen(
  'ext.locations.scanner.title',
  'ext.locations.scanner.invalid_code',
)
