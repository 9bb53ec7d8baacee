import { route } from '../../core/navigation/route'

export const ordersList = route('ordersList')
export const orderDetails = route<{ orderId: number }>('orderDetails')
