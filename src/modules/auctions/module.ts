import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { Auction } from './auction'
import { AuctionsRepository } from './auctionsRepository'
import { auctionDetails } from './routes'

export const auctionsModule: Module = {
  name: 'auctions',
  services: (services) => services.lazy(AuctionsRepository, () => new AuctionsRepository()),
  models: [Auction],
  links: [link({ path: '/rewards/auctions/*', opens: auctionDetails, args: text('auctionCode') })],
}
