import { type Module, page } from '../../../core/module'
import { CouponsEdition } from '../../coupons/edition'
import { couponDetails, couponsList } from '../../coupons/routes'

const screens = () => import('./screens')

export const extCouponsModule: Module = {
  name: 'ext/coupons',
  // The brand's members see what was issued for the app alone.
  services: (services) =>
    services.lazy(
      CouponsEdition,
      () => new CouponsEdition({ query: { 'couponType.channel': 'O' }, hasActivation: true }),
    ),
  pages: [
    page(couponsList, async () => (await screens()).ExtCouponsScreen),
    page(couponDetails, async () => (await screens()).ExtCouponDetailsScreen),
  ],
}
