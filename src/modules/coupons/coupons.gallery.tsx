import { of } from 'rxjs'
import { Field } from '../../core/ui/fields/field'
import { pickerSheet } from '../../core/ui/pickers/pickerSheet'
import type { Examples } from '../../gallery/examples'
import { ShownSheet } from '../../gallery/ShownSheet'
import { CouponsChooseCard } from './CouponsChooseCard'
import { ExtCouponDatabaseModel } from './coupon'
import { couponsPicker } from './couponsChooseSheet'

const coupons = ['Heißgetränk gratis zum Frühstück', 'Reifencheck gratis', 'Limo 0,5 l gratis'].map(
  (typeName, couponId) =>
    new ExtCouponDatabaseModel({ couponId, typeName, expiryDate: couponId ? new Date(2026, 11, 31) : null }),
)
const sheetOf = (all: typeof coupons) => pickerSheet({ ...couponsPicker, items: () => of(all) })

export default {
  'Coupons for a purchase, none chosen': <CouponsChooseCard field={new Field<readonly ExtCouponDatabaseModel[]>([])} />,
  'Coupons for a purchase': (
    <CouponsChooseCard field={new Field<readonly ExtCouponDatabaseModel[]>(coupons.slice(0, 2))} />
  ),
  'Choice of coupons': <ShownSheet of={sheetOf(coupons)} args={{ selected: [0, 2] }} />,
  'Choice of coupons, without any': <ShownSheet of={sheetOf([])} args={{ multiple: false }} />,
} satisfies Examples
