import { registerFiles } from '../../core/files/registerFiles'
import { type Module, page } from '../../core/module'
import { link, text } from '../../core/navigation/link'
import { ExternalOffer } from './externalOffer'
import { ExtVyrExternalOffersImagesService } from './externalOfferImages'
import { Offer } from './offer'
import { offerDetails, offersList } from './routes'

const screens = () => import('./screens')

export const offersModule: Module = {
  name: 'offers',
  services(services) {
    registerFiles(services, ExtVyrExternalOffersImagesService, 'programme')
  },
  models: [Offer, ExternalOffer],
  pages: [
    page(offersList, async () => (await screens()).OffersScreen),
    page(offerDetails, async () => (await screens()).OfferDetailsScreen),
  ],
  links: [
    link({ path: '/offers', opens: offersList }),
    link({ path: '/offers/*', opens: offerDetails, args: text('offerCode') }),
  ],
}
