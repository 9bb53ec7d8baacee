import { formatDate } from '../../../core/format/dates'
import { t } from '../../../core/translations/texts'
import { Bone } from '../../../core/ui/Bone'
import { Icon } from '../../../core/ui/Icon'
import { RemoteImage } from '../../../core/ui/RemoteImage'
import type { ExtCouponDatabaseModel } from '../../coupons/coupon'
import styles from './CouponCard.module.css'

/** One button as a whole: the state at its foot looks like a button, and leads to the same details. */
export const ListCouponCard = ({ coupon, open }: { coupon: ExtCouponDatabaseModel; open: () => void }) => (
  <button type="button" className={styles.card} onClick={open}>
    <RemoteImage file={coupon.smallImageId} />
    <strong>{coupon.typeName}</strong>
    {coupon.expiryDate && <span>{t('coupons.list.use_before_date', { date: formatDate(coupon.expiryDate) })}</span>}
    {coupon.isActive ? (
      <span className={`${styles.state} ${styles.active}`}>
        <Icon name="ext/check_small" size={18} />
        {t('coupons.list.active')}
      </span>
    ) : (
      <span className={styles.state}>{t('coupons.list.activate')}</span>
    )}
  </button>
)

export const ListCouponCardSkeleton = () => (
  <div className={`${styles.card} ${styles.skeleton}`}>
    <Bone height={132} />
    <Bone height={14} width="92%" />
    <Bone height={14} width="60%" />
    <div className={styles.foot}>
      <Bone height={44} />
    </div>
  </div>
)
