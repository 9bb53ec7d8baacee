import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import type { ExtCouponDatabaseModel } from './coupon'
import { couponDetailsScreen } from './couponDetails'
import { couponBarcode } from './routes'

const isUsable = ({ status }: ExtCouponDatabaseModel) => status === 'I'

/** The till reads the coupon's own code. */
export const CouponDetailsScreen = couponDetailsScreen({
  note: (coupon) => !isUsable(coupon) && t('coupons.details.unavailable'),
  panel: ({ model }) =>
    isUsable(model.record!) && (
      <Button
        name="barcode_button"
        onClick={() => services.get(NavigationService).showSheet(couponBarcode, { couponId: model.record!.couponId })}
      >
        {t('coupons.details.show_barcode')}
      </Button>
    ),
})
