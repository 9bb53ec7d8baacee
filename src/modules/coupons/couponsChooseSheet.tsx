import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { PickerSkeleton } from '../../core/ui/pickers/PickerSkeleton'
import { type Picker, pickerSheet } from '../../core/ui/pickers/pickerSheet'
import { StateView } from '../../core/ui/screens/StateView'
import { CouponLabel } from './CouponLabel'
import type { ExtCouponDatabaseModel } from './coupon'
import { CouponRepository } from './couponRepository'
import type { CouponsChooseSheetArguments } from './routes'

const repository = () => services.get(CouponRepository)

export const couponsPicker: Picker<
  ExtCouponDatabaseModel,
  CouponsChooseSheetArguments,
  readonly ExtCouponDatabaseModel[]
> = {
  title: ({ multiple = true }) => t(multiple ? 'coupons.choose.title_multi' : 'coupons.choose.title'),
  id: ({ couponId }) => couponId,
  label: (coupon) => <CouponLabel coupon={coupon} />,
  items: () => repository().watchCoupons(),
  refresh: () => repository().refreshCoupons(),
  confirm: {
    label: () => t('coupons.choose.done'),
    mark: ({ multiple = true }) => (multiple ? 'box' : 'radio'),
    optional: true,
    answer: (coupons) => coupons,
  },
  loading: () => <PickerSkeleton picture={[72, 72]} />,
  empty: () => (
    <StateView
      data-key="coupons_choose_sheet_empty_widget"
      picture="coupons/empty_large"
      message={t('coupons.choose.empty')}
    />
  ),
  name: 'coupon_item_tap',
  itemType: 'Coupon',
}

export const couponsChooseSheet = pickerSheet(couponsPicker)
