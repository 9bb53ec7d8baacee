import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ChooseCard } from '../../core/ui/ChooseCard'
import type { Field } from '../../core/ui/fields/field'
import { useField } from '../../core/ui/fields/useField'
import { ItemList } from '../../core/ui/lists/ItemList'
import { CouponLabel } from './CouponLabel'
import type { ExtCouponDatabaseModel } from './coupon'
import { couponsChoose } from './routes'

interface Props {
  field: Field<readonly ExtCouponDatabaseModel[]>
  name?: string
}

/** The coupons that the member uses for what the screen is about. */
export function CouponsChooseCard({ field, name = 'coupons_picker' }: Props) {
  useField(field)
  const choose = async () => {
    const selected = field.value.map(({ couponId }) => couponId)
    const chosen = await services.get(NavigationService).showSheet(couponsChoose, { selected })
    if (chosen) field.value = chosen
  }
  return (
    <ChooseCard
      title={t('coupons.picker.title_multi')}
      addLabel={t('coupons.picker.add_multi')}
      choose={choose}
      changeText="coupons.picker.change"
      name={name}
    >
      {field.value.length > 0 && (
        <ItemList items={field.value} id={({ couponId }) => couponId} gap={12}>
          {(coupon) => <CouponLabel coupon={coupon} />}
        </ItemList>
      )}
    </ChooseCard>
  )
}
