import type { Module } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { auctionDetails } from './routes'

export const auctionsModule: Module = {
  name: 'auctions',
  links: [link({ path: '/rewards/auctions/*', opens: auctionDetails, args: text('auctionCode') })],
}
