import type { Examples } from '../../gallery/examples'
import { OrderCard } from './OrderCard'
import { OrdersSkeleton } from './OrdersSkeleton'
import { Order } from './order'

const order = (status: string, statusName: string) => (
  <OrderCard order={new Order({ orderId: 61034, date: new Date(2026, 11, 29), status, statusName })} />
)

export default {
  'Order on its way': order('EX', 'In Bearbeitung'),
  'Order to be paid for': order('WP', 'Wartet auf Zahlung'),
  'Order that has arrived': order('DE', 'Zugestellt'),
  'Order taken back': order('CL', 'Storniert'),
  'Skeleton of orders': <OrdersSkeleton />,
} satisfies Examples
