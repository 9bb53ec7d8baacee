import type { ComponentType } from 'react'
import { formatDate } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { DetailCard } from '../../core/ui/DetailCard'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { DetailPage } from '../../core/ui/screens/DetailPage'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { defineScreen } from '../../core/ui/screens/screen'
import type { ExtCouponDatabaseModel } from './coupon'
import styles from './couponDetails.module.css'
import { CouponRepository } from './couponRepository'

class CouponDetailsScreenModel extends RecordScreenModel<ExtCouponDatabaseModel, number> {
  constructor({ couponId }: { couponId: number }) {
    super({
      type: 'Coupon',
      key: couponId,
      watch: (id) => services.get(CouponRepository).watchCoupon(id),
      refresh: (id) => services.get(CouponRepository).refreshCoupon(id),
    })
  }

  /** Or takes it back. */
  activate(active = true) {
    return this.act(() => services.get(CouponRepository).activateCoupon(this.key, active))
  }
}

/** What the brand and the platform do differently. */
interface Edition {
  /** Stands under the name. */
  note?: (coupon: ExtCouponDatabaseModel) => string | false
  /** What the member can do with the coupon. */
  panel: ComponentType<{ model: CouponDetailsScreenModel }>
}

export const couponDetailsScreen = ({ note, panel }: Edition) =>
  defineScreen({
    model: (args: { couponId: number }) => new CouponDetailsScreenModel(args),
    title: 'coupons.list.title',
    kind: 'detail',
    panel,
    body: function CouponDetails({ model }) {
      const coupon = model.record!
      useAnnounced(t(coupon.isActive ? 'coupons.details.active' : 'coupons.list.tab_inactive'))
      const noted = note?.(coupon)
      return (
        <DetailPage
          title={coupon.typeName}
          pictures={<RemoteImage file={coupon.largeImageId ?? coupon.smallImageId} />}
        >
          <DetailCard
            title={coupon.typeName}
            date={coupon.expiryDate && t('coupons.details.use_before_date', { date: formatDate(coupon.expiryDate) })}
          >
            {noted && <p className={styles.note}>{noted}</p>}
            {coupon.description && (
              <ExpandableText view="description" lines={5}>
                {coupon.description}
              </ExpandableText>
            )}
          </DetailCard>
        </DetailPage>
      )
    },
  })
