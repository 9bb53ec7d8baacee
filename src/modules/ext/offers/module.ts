import { firstValueFrom } from 'rxjs'
import { type Module, page } from '../../../core/module'
import { link } from '../../../core/navigation/link'
import { services } from '../../../core/services'
import { CustomerService } from '../../customer/customerService'
import { extExternalOfferConsents, extExternalOfferDetails, extMainMenuExternalOffers } from '../../offers/routes'

/** The partners' offers are for members with a card. */
const hasCard = async () => !!(await firstValueFrom(services.get(CustomerService).watchCustomer()))?.identifierNumber

const screens = () => import('./screens')

export const extOffersModule: Module = {
  name: 'ext/offers',
  pages: [
    page(extMainMenuExternalOffers, async () => (await screens()).ExternalOffersScreen),
    page(extExternalOfferDetails, async () => (await screens()).ExternalOfferDetailsScreen),
    page(extExternalOfferConsents, async () => (await screens()).ExtExternalOfferConsentsScreen),
  ],
  links: [
    link({
      path: '/external-offers',
      opens: extMainMenuExternalOffers,
      for: 'member',
      args: async () => ((await hasCard()) ? undefined : null),
    }),
    link({
      path: '/external-offers/*',
      opens: extExternalOfferDetails,
      for: 'member',
      args: async ({ last }) => ((await hasCard()) ? { offerCode: last } : null),
    }),
  ],
}
