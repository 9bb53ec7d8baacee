import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import styles from './CouponCard.module.css'
import type { ExtCouponDatabaseModel } from './coupon'
import { couponDetails } from './routes'

interface Props {
  coupon: ExtCouponDatabaseModel
  /** Whose words it uses. */
  place: 'list' | 'home'
}

/** One button as a whole: the state at its foot looks like a button, and leads to the same details. */
export const CouponCard = ({ coupon, place }: Props) => (
  <TapArea
    name="coupons_button_tap"
    className={styles.card}
    {...tapsAbout('Coupon', coupon.couponId)}
    onClick={() => services.get(NavigationService).pushNamed(couponDetails, { couponId: coupon.couponId })}
  >
    <RemoteImage file={coupon.smallImageId} />
    <strong>{coupon.typeName}</strong>
    {coupon.expiryDate && <span>{t(`coupons.${place}.use_before_date`, { date: formatDate(coupon.expiryDate) })}</span>}
    {coupon.isActive ? (
      <span className={`${styles.state} ${styles.active}`}>
        <Icon name="ext/check_small" size={18} />
        {t(`coupons.${place}.active`)}
      </span>
    ) : (
      <span className={styles.state}>{t(`coupons.${place}.activate`)}</span>
    )}
  </TapArea>
)

export const CouponCardSkeleton = () => (
  <div className={`${styles.card} ${styles.skeleton}`}>
    <Bone height={132} />
    <Bone height={14} width="92%" />
    <Bone height={14} width="60%" />
    <div className={styles.foot}>
      <Bone height={44} />
    </div>
  </div>
)
