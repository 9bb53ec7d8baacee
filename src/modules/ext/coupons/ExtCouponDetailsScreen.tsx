import { formatDate } from '../../../core/format/dates'
import { AppException } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { BackButton } from '../../../core/ui/BackButton'
import { Bone } from '../../../core/ui/Bone'
import { Button } from '../../../core/ui/Button'
import { Icon } from '../../../core/ui/Icon'
import { RemoteImage } from '../../../core/ui/RemoteImage'
import { defineScreen } from '../../../core/ui/screen'
import { VyrScreenModel } from '../../../core/ui/screenModel'
import type { ExtCouponDatabaseModel } from '../../coupons/coupon'
import { CouponRepository } from '../../coupons/couponRepository'
import styles from './ExtCouponDetailsScreen.module.css'

class ExtCouponDetailsScreenModel extends VyrScreenModel {
  coupon: ExtCouponDatabaseModel | null = null
  readonly #id: number

  constructor({ couponId }: { couponId: number }) {
    super()
    this.#id = couponId
  }

  override load() {
    this.watch(services.get(CouponRepository).watchCoupon(this.#id), (coupon) => {
      this.coupon = coupon
      this.error = coupon ? null : new AppException('No coupon')
    })
  }

  override refresh() {
    return services.get(CouponRepository).refreshCoupon(this.#id)
  }

  activate() {
    return this.act(() => services.get(CouponRepository).activateCoupon(this.#id))
  }
}

function CouponDetails({ model }: { model: ExtCouponDetailsScreenModel }) {
  const coupon = model.coupon!
  return (
    <article className={styles.details}>
      <BackButton round />
      <RemoteImage file={coupon.largeImageId ?? coupon.smallImageId} />
      <div className={styles.card}>
        <h1>{coupon.typeName}</h1>
        {coupon.expiryDate && (
          <p className={styles.date}>
            <Icon name="core/calendar_icon" size={20} />
            {t('coupons.details.use_before_date', { date: formatDate(coupon.expiryDate) })}
          </p>
        )}
        <p>{coupon.description}</p>
      </div>
      <div className={styles.panel}>
        {coupon.isActive ? (
          <p className={styles.active}>
            <Icon name="ext/check_small" size={18} />
            {t('coupons.details.active')}
          </p>
        ) : (
          <Button disabled={model.actionInProgress} onClick={() => model.activate()}>
            {t('coupons.details.activate')}
          </Button>
        )}
      </div>
    </article>
  )
}

const CouponDetailsSkeleton = () => (
  <div className={styles.skeleton}>
    <Bone height={280} />
    <Bone height={120} />
  </div>
)

export const ExtCouponDetailsScreen = defineScreen({
  model: (args: { couponId: number }) => new ExtCouponDetailsScreenModel(args),
  title: 'coupons.list.title',
  kind: 'detail',
  loading: CouponDetailsSkeleton,
  body: CouponDetails,
})
