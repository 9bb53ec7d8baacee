import { route } from '../../core/navigation/route'

export const couponsList = route('couponsList')
export const couponDetails = route<{ couponId: number }>('couponDetails')
