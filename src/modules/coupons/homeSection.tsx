import { map } from 'rxjs'
import { services } from '../../core/services'
import { CarouselSection } from '../menu/CarouselSection'
import { defineSection } from '../menu/homeSection'
import { useSelectTab } from '../menu/selectTab'
import { CouponCard } from './CouponCard'
import type { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'
import { couponsList } from './routes'

export const couponsSection = defineSection<readonly ExtCouponDatabaseModel[]>({
  // Of the oldest, the active ones first.
  watch: () =>
    services
      .get(CouponRepository)
      .watchCoupons()
      .pipe(
        map((all) =>
          all
            .slice(-20)
            .toReversed()
            .toSorted((a, b) => Number(b.isActive) - Number(a.isActive)),
        ),
      ),
  refresh: () => [services.get(CouponRepository).refreshCoupons()],
  body: ({ data: coupons }) => {
    const selectTab = useSelectTab()
    return coupons.length ? (
      <CarouselSection
        texts="coupons.home"
        count={coupons.length}
        items={coupons}
        id={({ couponId }) => couponId}
        share="half"
        showAll={() => selectTab(couponsList)}
        name="see_all_coupons_button"
      >
        {(coupon) => <CouponCard coupon={coupon} place="home" />}
      </CarouselSection>
    ) : null
  },
})
