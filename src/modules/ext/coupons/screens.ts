// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { ExtCouponDetailsScreen } from './ExtCouponDetailsScreen'
export { ExtCouponsScreen } from './ExtCouponsScreen'
