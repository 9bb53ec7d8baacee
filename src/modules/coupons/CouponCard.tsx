import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { ButtonLook } from '../../core/ui/ButtonLook'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import styles from './CouponCard.module.css'
import type { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'
import { couponDetails } from './routes'

interface Props {
  coupon: ExtCouponDatabaseModel
  /** Whose words it uses. */
  place: 'list' | 'home'
  /** Among what a search has found. */
  found?: boolean
}

const names = {
  home: { card: 'coupons_button_tap', button: 'coupons_button_tap' },
  list: { card: 'coupons_item_tap', button: 'list_coupon_activate_button' },
}

const State = ({ coupon, place }: Props) => (
  <ButtonLook name={names[place].button} className={`${styles.state} ${coupon.isActive ? styles.active : ''}`}>
    {coupon.isActive && <Icon name="ext/check_small" size={18} />}
    {t(coupon.isActive ? `coupons.${place}.active` : `coupons.${place}.activate`)}
  </ButtonLook>
)

export const CouponCard = ({ coupon, place, found = false }: Props) => (
  <TapArea
    name={names[place].card}
    className={styles.card}
    {...tapsAbout('Coupon', coupon.couponId)}
    onClick={() => services.get(NavigationService).pushNamed(couponDetails, { couponId: coupon.couponId })}
  >
    <RemoteImage file={coupon.smallImageId} />
    <strong>{coupon.typeName}</strong>
    {coupon.expiryDate && (
      <span>
        {t(`coupons.${found ? 'global_search' : place}.use_before_date`, { date: formatDate(coupon.expiryDate) })}
      </span>
    )}
    {services.get(CouponRepository).hasActivation && <State coupon={coupon} place={place} />}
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
