import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { fitting, type SearchSource } from '../../core/ui/lists/searchSource'
import { CouponTile } from './CouponTile'
import type { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'
import { couponDetails } from './routes'

/** Finds what the list of coupons shows. */
export const couponsSearch: SearchSource<ExtCouponDatabaseModel> = {
  key: 'CouponsSearch',
  title: 'coupons.list.search.title',
  search: (text) => services.get(CouponRepository).watchCoupons().pipe(fitting(text)),
  refresh: () => services.get(CouponRepository).refreshCoupons(),
  id: ({ couponId }) => couponId,
  label: ({ typeName }) => typeName ?? '',
  open: ({ couponId }) => services.get(NavigationService).pushNamed(couponDetails, { couponId }),
  card: (coupon) => <CouponTile coupon={coupon} found />,
}
