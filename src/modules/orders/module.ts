import type { Module } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { orderDetails, ordersList } from './routes'

export const ordersModule: Module = {
  name: 'orders',
  links: [
    link({ path: '/orders', opens: ordersList }),
    link({ path: '/orders/*', opens: orderDetails, args: number('orderId') }),
  ],
}
