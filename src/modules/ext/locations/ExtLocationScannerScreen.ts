import { locationScannerScreen } from '../../locations/locationScannerScreen'

export const ExtLocationScannerScreen = locationScannerScreen({
  title: 'ext.locations.scanner.title',
  invalid: 'ext.locations.scanner.invalid_code',
  view: 'barcode_scanner',
  settingsView: 'settings_button',
})
