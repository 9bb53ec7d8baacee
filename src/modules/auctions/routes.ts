import { route, sheet } from '../../core/navigation/route'

export const auctionDetails = route<{ auctionCode: string }>('auctionDetails')
export const auctionBid = route<{ auctionCode: string }>('auctionBid')
export const auctionBidConfirm = route<{ auctionCode: string; points: number }>('auctionBidConfirm')

export const auctionBidSuccess = sheet<{ auctionCode: string }>('auctionBidSuccess')
