import { formatDate } from '../../core/format/dates'
import { t } from '../../core/translations/texts'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './CouponLabel.module.css'
import type { ExtCouponDatabaseModel } from './coupon'

/** A coupon in a row, to be chosen or as it was chosen. */
export const CouponLabel = ({ coupon: { typeName, smallImageId, expiryDate } }: { coupon: ExtCouponDatabaseModel }) => (
  <span className={styles.label}>
    <RemoteImage file={smallImageId} />
    <span className={styles.text}>
      <strong>{typeName}</strong>
      {expiryDate && <span>{t('coupons.choose.use_before_date', { date: formatDate(expiryDate) })}</span>}
    </span>
  </span>
)
