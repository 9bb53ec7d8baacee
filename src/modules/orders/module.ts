import { type Module, page } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { Order } from './order'
import { orderDetails, ordersList } from './routes'

const screens = () => import('./screens')

export const ordersModule: Module = {
  name: 'orders',
  models: [Order],
  pages: [
    page(ordersList, async () => (await screens()).OrdersScreen),
    page(orderDetails, async () => (await screens()).OrderScreen),
  ],
  links: [
    link({ path: '/orders', opens: ordersList }),
    link({ path: '/orders/*', opens: orderDetails, args: number('orderId') }),
  ],
}
