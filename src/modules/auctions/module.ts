import { type Module, page, sheetPage } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { Auction } from './auction'
import { auctionBid, auctionBidConfirm, auctionBidSuccess, auctionDetails } from './routes'

const screens = () => import('./screens')

export const auctionsModule: Module = {
  name: 'auctions',
  models: [Auction],
  pages: [
    page(auctionDetails, async () => (await screens()).AuctionDetailsScreen),
    page(auctionBid, async () => (await screens()).AuctionBidScreen),
    page(auctionBidConfirm, async () => (await screens()).AuctionBidConfirmScreen),
  ],
  sheets: [sheetPage(auctionBidSuccess, async () => (await screens()).AuctionBidSuccessSheet)],
  links: [link({ path: '/rewards/auctions/*', opens: auctionDetails, args: text('auctionCode') })],
}
