import { type Module, page } from '../../core/module'
import { link, number } from '../../core/navigation/link'
import { Order } from './order'
import { OrdersRepository } from './ordersRepository'
import { orderDetails, ordersList } from './routes'

export const ordersModule: Module = {
  name: 'orders',
  services: (services) => services.lazy(OrdersRepository, () => new OrdersRepository()),
  models: [Order],
  pages: [
    page(ordersList, async () => (await import('./OrdersScreen')).OrdersScreen),
    page(orderDetails, async () => (await import('./OrderScreen')).OrderScreen),
  ],
  links: [
    link({ path: '/orders', opens: ordersList }),
    link({ path: '/orders/*', opens: orderDetails, args: number('orderId') }),
  ],
}
