import { type Module, page, sheetPage } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'
import { auctionBid, auctionBidConfirm, auctionBidSuccess, auctionDetails } from './routes'

export const auctionsModule: Module = {
  name: 'auctions',
  services: (services) => services.lazy(AuctionsRepository, () => new AuctionsRepository()),
  models: [Auction],
  pages: [
    page(auctionDetails, async () => (await import('./AuctionDetailsScreen')).AuctionDetailsScreen),
    page(auctionBid, async () => (await import('./AuctionBidScreen')).AuctionBidScreen),
    page(auctionBidConfirm, async () => (await import('./AuctionBidConfirmScreen')).AuctionBidConfirmScreen),
  ],
  sheets: [sheetPage(auctionBidSuccess, async () => (await import('./AuctionBidSuccessSheet')).AuctionBidSuccessSheet)],
  links: [link({ path: '/rewards/auctions/*', opens: auctionDetails, args: text('auctionCode') })],
}
