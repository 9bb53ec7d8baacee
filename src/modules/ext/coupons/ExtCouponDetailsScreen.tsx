import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Icon } from '../../../core/ui/pictures/Icon'
import { couponDetailsScreen } from '../../coupons/couponDetails'
import styles from './ExtCouponDetailsScreen.module.css'

/** The till knows the member by his card: a coupon that is active counts by itself. */
export const ExtCouponDetailsScreen = couponDetailsScreen({
  panel: ({ model }) =>
    model.record!.isActive ? (
      <>
        <p className={styles.active} data-key="coupon_details_screen_active_button">
          <Icon name="ext/check_small" size={18} />
          {t('coupons.details.active')}
        </p>
        {model.record!.requiresActivation && (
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
    ),
})
