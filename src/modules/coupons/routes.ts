import { route, sheet } from '../../core/navigation/route'

export const couponsList = route('couponsList')
export const couponDetails = route<{ couponId: number }>('couponDetails')
/** Answers the code that was read. */
export const couponScanner = route<void, string>('couponScanner')

export const couponBarcode = sheet<{ couponId: number }>('couponBarcode')
/** Answers the codes of the chosen coupons. */
export const couponsChoose = sheet<{ multiple?: boolean; chosenCodes?: readonly string[] }, readonly string[]>(
  'couponsChoose',
)
