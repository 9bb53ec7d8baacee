// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { CouponScannerScreen } from './CouponScannerScreen'
export { couponBarcodeSheet } from './couponBarcodeSheet'
export { couponsChooseSheet } from './couponsChooseSheet'
