// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { LotteryCouponScreen } from './LotteryCouponScreen'
export { LotteryPrizesScreen } from './LotteryPrizesScreen'
export { ScratchCardSheet } from './ScratchCardSheet'
export { SpinningWheelSheet } from './SpinningWheelSheet'
