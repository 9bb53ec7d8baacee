import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { PageBody } from '../../core/ui/screens/PageBody'
import { CardsSkeleton, times } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { CouponTile } from './CouponTile'
import type { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'
import { couponsSearch } from './couponsSearch'

class CouponsScreenModel extends FreshScreenModel {
  coupons: readonly ExtCouponDatabaseModel[] = []

  override load() {
    this.watch(services.get(CouponRepository).watchCoupons(), (coupons) => {
      this.coupons = coupons
    })
  }

  override refresh() {
    return services.get(CouponRepository).refreshCoupons()
  }
}

export const CouponsScreen = defineScreen({
  model: () => new CouponsScreenModel(),
  title: 'coupons.list.title',
  guest: { text: 'coupons.list.guest', picture: 'coupons/empty_large' },
  actions: () => <SearchButton source={couponsSearch} />,
  loading: () => <CardsSkeleton cards={times(10, () => [{ height: 300 }, 2])} />,
  empty: ({ coupons }) => !coupons.length && { text: 'coupons.list.empty', picture: 'coupons/empty_large' },
  body: ({ model: { coupons } }) => (
    <PageBody>
      <ColumnList
        items={coupons}
        id={({ couponId }) => couponId}
        gap={12}
        rowHeight={440}
        label={t('coupons.list.title')}
      >
        {(coupon) => <CouponTile coupon={coupon} />}
      </ColumnList>
    </PageBody>
  ),
})
