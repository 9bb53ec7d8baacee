import { route, sheet } from '../../core/navigation/route'
import type { PickerArguments } from '../../core/ui/pickers/pickerSheet'
import type { ExtCouponDatabaseModel } from './coupon'

export const couponsList = route('couponsList')
export const couponDetails = route<{ couponId: number }>('couponDetails')
/** Answers the code that was read. */
export const couponScanner = route<void, string>('couponScanner')

export const couponBarcode = sheet<{ couponId: number }>('couponBarcode')

export interface CouponsChooseSheetArguments extends PickerArguments {
  /** false: one at most. */
  multiple?: boolean
}
export const couponsChoose = sheet<CouponsChooseSheetArguments, readonly ExtCouponDatabaseModel[]>('couponsChoose')
