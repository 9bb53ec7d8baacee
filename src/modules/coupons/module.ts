import { type Module, page, sheetPage } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { ExtCouponDatabaseModel } from './coupon'
import { couponBarcode, couponDetails, couponScanner, couponsChoose, couponsList } from './routes'

const screens = () => import('./screens')

export const couponsModule: Module = {
  name: 'coupons',
  models: [ExtCouponDatabaseModel],
  pages: [
    page(couponsList, async () => (await import('./CouponsScreen')).CouponsScreen),
    page(couponDetails, async () => (await import('./CouponDetailsScreen')).CouponDetailsScreen),
    page(couponScanner, async () => (await screens()).CouponScannerScreen),
  ],
  sheets: [
    sheetPage(couponBarcode, async () => (await screens()).couponBarcodeSheet),
    sheetPage(couponsChoose, async () => (await screens()).couponsChooseSheet),
  ],
  links: [
    link({ path: '/coupons-and-vouchers', opens: couponsList }),
    link({ path: '/coupons-and-vouchers/*', opens: couponDetails, args: number('couponId') }),
  ],
}
