import { formatDate } from '../../../core/format/dates'
import { NoDataError } from '../../../core/network/errors'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Bone } from '../../../core/ui/Bone'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { ExpandableText } from '../../../core/ui/ExpandableText'
import { Icon } from '../../../core/ui/pictures/Icon'
import { RemoteImage } from '../../../core/ui/pictures/RemoteImage'
import { CollapsingHeader } from '../../../core/ui/screens/CollapsingHeader'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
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

function CouponDetails({ model }: { model: ExtCouponDetailsScreenModel }) {
  const coupon = model.coupon!
  return (
    <article>
      <CollapsingHeader title={coupon.typeName ?? ''}>
        <RemoteImage file={coupon.largeImageId ?? coupon.smallImageId} />
      </CollapsingHeader>
      <Card className={styles.card}>
        <h1>{coupon.typeName}</h1>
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
}

const CouponActivation = ({ model }: { model: ExtCouponDetailsScreenModel }) =>
  model.coupon!.isActive ? (
    <>
      <p className={styles.active} data-key="coupon_details_screen_active_button">
        <Icon name="ext/check_small" size={18} />
        {t('coupons.details.active')}
      </p>
      {model.coupon!.requiresActivation && (
        <Button
          name="deactivate_button"
          look="outlined"
          disabled={model.actionInProgress}
          onClick={() => model.activate(false)}
        >
          {t('coupons.details.deactivate')}
        </Button>
      )}
    </>
  ) : (
    <Button name="activate_button" disabled={model.actionInProgress} onClick={() => model.activate()}>
      {t('coupons.details.activate')}
    </Button>
  )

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
  panel: CouponActivation,
})
