import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './CouponTile.module.css'
import type { ExtCouponDatabaseModel } from './coupon'
import { couponDetails } from './routes'

interface Props {
  coupon: ExtCouponDatabaseModel
  /** Among what a search has found. */
  found?: boolean
}

/** As wide as the screen, and with nothing to activate. */
export const CouponTile = ({ coupon, found = false }: Props) => (
  <Card
    name={found ? 'coupons_search_item_tap' : 'coupons_item_tap'}
    className={styles.tile}
    onClick={() => services.get(NavigationService).pushNamed(couponDetails, { couponId: coupon.couponId })}
    {...tapsAbout('Coupon', coupon.couponId)}
  >
    <RemoteImage file={coupon.smallImageId ?? coupon.largeImageId} />
    <strong>{coupon.typeName}</strong>
    {coupon.expiryDate && <small>{t('coupons.list.use_before_date', { date: formatDate(coupon.expiryDate) })}</small>}
  </Card>
)
