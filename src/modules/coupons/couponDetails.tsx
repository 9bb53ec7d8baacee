import type { ComponentType } from 'react'
import { formatDate } from '../../core/format/dates'
import { NoDataError } from '../../core/network/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { CollapsingHeader } from '../../core/ui/screens/CollapsingHeader'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { ExtCouponDatabaseModel } from './coupon'
import styles from './couponDetails.module.css'
import { CouponRepository } from './couponRepository'

class CouponDetailsScreenModel extends VyrScreenModel {
  coupon: ExtCouponDatabaseModel | null = null
  readonly #id: number

  constructor({ couponId }: { couponId: number }) {
    super()
    this.#id = couponId
  }

  override get analyticsItem() {
    return { type: 'Coupon', value: this.#id }
  }

  override load() {
    this.watch(services.get(CouponRepository).watchCoupon(this.#id), (coupon) => {
      this.coupon = coupon
      this.error = coupon ? null : new NoDataError('No coupon')
    })
  }

  override refresh() {
    return services.get(CouponRepository).refreshCoupon(this.#id)
  }

  /** Or takes it back. */
  activate(active = true) {
    return this.act(() => services.get(CouponRepository).activateCoupon(this.#id, active))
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
      const coupon = model.coupon!
      useAnnounced(t(coupon.isActive ? 'coupons.details.active' : 'coupons.list.tab_inactive'))
      const noted = note?.(coupon)
      return (
        <article>
          <CollapsingHeader title={coupon.typeName ?? ''}>
            <RemoteImage file={coupon.largeImageId ?? coupon.smallImageId} />
          </CollapsingHeader>
          <Card className={styles.card}>
            <h1>{coupon.typeName}</h1>
            {noted && <p className={styles.note}>{noted}</p>}
            {coupon.expiryDate && (
              <p className={styles.date}>
                <Icon name="core/calendar_icon" size={20} />
                {t('coupons.details.use_before_date', { date: formatDate(coupon.expiryDate) })}
              </p>
            )}
            {coupon.description && (
              <ExpandableText view="description" lines={5}>
                {coupon.description}
              </ExpandableText>
            )}
          </Card>
        </article>
      )
    },
  })
