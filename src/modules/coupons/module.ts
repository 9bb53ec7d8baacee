import { type Module, page, sheetPage } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'
import { couponDetails, couponScanner, couponsChoose, couponsList } from './routes'

export const couponsModule: Module = {
  name: 'coupons',
  services: (services) => services.lazy(CouponRepository, () => new CouponRepository()),
  models: [ExtCouponDatabaseModel],
  pages: [page(couponScanner, async () => (await import('./CouponScannerScreen')).CouponScannerScreen)],
  sheets: [sheetPage(couponsChoose, async () => (await import('./couponsChooseSheet')).couponsChooseSheet)],
  links: [
    link({ path: '/coupons-and-vouchers', opens: couponsList }),
    link({ path: '/coupons-and-vouchers/*', opens: couponDetails, args: number('couponId') }),
  ],
}
