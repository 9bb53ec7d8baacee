import { scannerScreen } from '../../core/barcode/scannerScreen'

/** Reads the number of a printed coupon. */
export const CouponScannerScreen = scannerScreen({
  title: 'coupons.scanner.title',
  settingsView: 'settings_button',
  types: 'COUPON_BARCODE_SCANNER_TYPES',
  find: ([text]) => text,
})
