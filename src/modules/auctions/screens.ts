// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { AuctionBidConfirmScreen } from './AuctionBidConfirmScreen'
export { AuctionBidScreen } from './AuctionBidScreen'
export { AuctionBidSuccessSheet } from './AuctionBidSuccessSheet'
export { AuctionDetailsScreen } from './AuctionDetailsScreen'
