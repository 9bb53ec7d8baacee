import { dialogsModule } from '../core/dialogs/module'
import type { Module } from '../core/module'
import type { Views } from '../core/navigation/navigationService'
import { referenceModule } from '../core/reference/module'
import { filtersModule } from '../core/ui/filters/module'
import { pickersModule } from '../core/ui/pickers/module'
import { analyticsModule } from '../modules/analytics/module'
import { auctionsModule } from '../modules/auctions/module'
import { authorizationModule } from '../modules/authorization/module'
import { benefitsModule } from '../modules/benefits/module'
import { cmsModule } from '../modules/cms/module'
import { couponsModule } from '../modules/coupons/module'
import { customerModule } from '../modules/customer/module'
import { extAuthorizationModule } from '../modules/ext/authorization/module'
import { extCmsModule } from '../modules/ext/cms/module'
import { extCouponsModule } from '../modules/ext/coupons/module'
import { extCustomerModule } from '../modules/ext/customer/module'
import { extGatewayModule } from '../modules/ext/gateway/module'
import { extHomeModule } from '../modules/ext/home/module'
import { extIdentifiersModule } from '../modules/ext/identifiers/module'
import { extInvitationsModule } from '../modules/ext/invitations/module'
import { extLocationsModule } from '../modules/ext/locations/module'
import { extLotteriesModule } from '../modules/ext/lotteries/module'
import { extMaintenanceModule } from '../modules/ext/maintenance/module'
import { extMessagesModule } from '../modules/ext/messages/module'
import { extOffersModule } from '../modules/ext/offers/module'
import { extPaymentsModule } from '../modules/ext/payments/module'
import { extRefuelingModule } from '../modules/ext/refueling/module'
import { extRegistrationModule } from '../modules/ext/registration/module'
import { extRequestsModule } from '../modules/ext/requests/module'
import { extStampsModule } from '../modules/ext/stamps/module'
import { extSurveysModule } from '../modules/ext/surveys/module'
import { extTrackingModule } from '../modules/ext/tracking/module'
import { extTransactionsModule } from '../modules/ext/transactions/module'
import { extWalkthroughModule } from '../modules/ext/walkthrough/module'
import { homeModule } from '../modules/home/module'
import { identifiersModule } from '../modules/identifiers/module'
import { invitationsModule } from '../modules/invitations/module'
import { locationsModule } from '../modules/locations/module'
import { lotteriesModule } from '../modules/lotteries/module'
import { maintenanceModule } from '../modules/maintenance/module'
import { messagesModule } from '../modules/messages/module'
import { notificationsModule } from '../modules/notifications/module'
import { offersModule } from '../modules/offers/module'
import { ordersModule } from '../modules/orders/module'
import { paymentsModule } from '../modules/payments/module'
import { pointsModule } from '../modules/points/module'
import { refuelingModule } from '../modules/refueling/module'
import { registrationModule } from '../modules/registration/module'
import { rewardsModule } from '../modules/rewards/module'
import { searchModule } from '../modules/search/module'
import { stampsModule } from '../modules/stamps/module'
import { surveysModule } from '../modules/surveys/module'
import { trackingModule } from '../modules/tracking/module'
import { transactionsModule } from '../modules/transactions/module'
import { walkthroughModule } from '../modules/walkthrough/module'
import { coreModule } from './coreModule'
import type { Settings } from './settings'

const platform: readonly Module[] = [
  analyticsModule,
  auctionsModule,
  authorizationModule,
  benefitsModule,
  cmsModule,
  coreModule,
  dialogsModule,
  referenceModule,
  pickersModule,
  filtersModule,
  customerModule,
  pointsModule,
  identifiersModule,
  homeModule,
  couponsModule,
  invitationsModule,
  locationsModule,
  lotteriesModule,
  maintenanceModule,
  messagesModule,
  notificationsModule,
  offersModule,
  ordersModule,
  paymentsModule,
  refuelingModule,
  registrationModule,
  rewardsModule,
  searchModule,
  stampsModule,
  surveysModule,
  trackingModule,
  transactionsModule,
  walkthroughModule,
]
const brand: readonly Module[] = [
  // Each may build on those before it.
  extRequestsModule,
  extAuthorizationModule,
  extCustomerModule,
  extCmsModule,
  extGatewayModule,
  extHomeModule,
  extCouponsModule,
  extIdentifiersModule,
  extLocationsModule,
  extInvitationsModule,
  extLotteriesModule,
  extMaintenanceModule,
  extMessagesModule,
  extOffersModule,
  extPaymentsModule,
  extRefuelingModule,
  extRegistrationModule,
  extStampsModule,
  extSurveysModule,
  extTrackingModule,
  extTransactionsModule,
  extWalkthroughModule,
]

/** In this order: what a later module registers takes the place of an earlier one's. */
const editions: Readonly<Record<Settings['edition'], readonly Module[]>> = { platform, brand: [...platform, ...brand] }
export const moduleList = (edition: Settings['edition']) => editions[edition]

/** Finds the view of a route or a sheet. A later module's takes the place of an earlier one's. */
export function viewFinder(modules: readonly Module[]): Views {
  const pages = new Map(modules.flatMap((module) => module.pages ?? []).map(({ route, load }) => [route.name, load]))
  const sheets = new Map(modules.flatMap((module) => module.sheets ?? []).map(({ sheet, load }) => [sheet.path, load]))
  return {
    screen: async ({ name }) => pages.get(name)?.() ?? (await import('./MissingScreen')).missingScreen(name),
    sheet: async ({ name, path }) => sheets.get(path)?.() ?? (await import('./MissingScreen')).missingSheet(name),
  }
}
