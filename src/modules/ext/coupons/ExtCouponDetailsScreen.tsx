import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { DoneNote } from '../../../core/ui/DoneNote'
import { couponDetailsScreen } from '../../coupons/couponDetails'

/** The till knows the member by his card: a coupon that is active counts by itself. */
export const ExtCouponDetailsScreen = couponDetailsScreen({
  panel: ({ model }) =>
    model.record!.isActive ? (
      <>
        <DoneNote icon="ext/check_small" data-key="coupon_details_screen_active_button">
          {t('coupons.details.active')}
        </DoneNote>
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
