import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { times } from '../../../core/ui/screens/Skeletons'
import { StateView } from '../../../core/ui/screens/StateView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { screenTabs } from '../../../core/ui/screens/screenTabs'
import { CouponCard, CouponCardSkeleton } from '../../coupons/CouponCard'
import type { ExtCouponDatabaseModel } from '../../coupons/coupon'
import { CouponRepository } from '../../coupons/couponRepository'
import styles from './ExtCouponsScreen.module.css'

const tabs = ['all', 'active', 'inactive'] as const
type Tab = (typeof tabs)[number]

class ExtCouponsScreenModel extends FreshScreenModel {
  tab: Tab = 'all'
  coupons: Record<Tab, readonly ExtCouponDatabaseModel[]> = { all: [], active: [], inactive: [] }

  override load() {
    this.watch(services.get(CouponRepository).watchCoupons(), (all) => {
      const active = all.filter((coupon) => coupon.isActive)
      const inactive = all.filter((coupon) => !coupon.isActive)
      this.coupons = { all: [...active, ...inactive], active, inactive }
    })
  }

  override refresh() {
    return services.get(CouponRepository).refreshCoupons()
  }
}

const CouponTabs = screenTabs('coupons.list.title', tabs, (name) => ({
  text: t(`coupons.list.tab_${name}`),
  id: `coupons_screen_${name}_tab`,
  view: `${name}_tab`,
}))

function CouponGrid({ model }: { model: ExtCouponsScreenModel }) {
  const coupons = model.coupons[model.tab]
  if (!coupons.length)
    return (
      <StateView
        data-key={`coupons_screen_${model.tab}_empty_widget`}
        picture="ext/coupons_empty_large"
        message={t('coupons.list.empty')}
      />
    )
  return (
    <PageBody as="ul" className={styles.grid} data-key={`coupons_screen_${model.tab}_list`}>
      {coupons.map((coupon) => (
        <li key={coupon.couponId}>
          <CouponCard coupon={coupon} place="list" />
        </li>
      ))}
    </PageBody>
  )
}

const CouponGridSkeleton = () => (
  <PageBody className={styles.grid}>
    {times(10, (at) => (
      <CouponCardSkeleton key={at} />
    ))}
  </PageBody>
)

export const ExtCouponsScreen = defineScreen({
  model: () => new ExtCouponsScreenModel(),
  title: 'coupons.list.title',
  kind: 'list',
  guest: { text: 'coupons.list.guest', picture: 'ext/guest_coupons_large' },
  top: CouponTabs,
  loading: CouponGridSkeleton,
  body: CouponGrid,
})
