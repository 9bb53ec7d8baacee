import { formatDate } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './OrderCard.module.css'
import { OrderStatusLabel } from './OrderStatusLabel'
import type { Order } from './order'
import { orderIcon, orderTone } from './orderStatus'
import { orderDetails } from './routes'

interface Props {
  order: Order
  /** Under this name analytics count its taps. */
  name?: string
}

/** A row of the list: when it was ordered, and how it stands. */
export const OrderCard = ({ order, name = 'orders_item_tap' }: Props) => (
  <Card
    className={styles.card}
    name={name}
    onClick={() => services.get(NavigationService).pushNamed(orderDetails, { orderId: order.orderId })}
    {...tapsAbout('Order', order.orderId)}
  >
    <span className={styles.icon} data-tone={orderTone(order.status)}>
      <Icon name={orderIcon(order.status)} size={32} />
    </span>
    <span className={styles.text}>
      <strong>{t('orders.list.id', { orderId: order.orderId })}</strong>
      {order.date && <small>{formatDate(order.date)}</small>}
    </span>
    <OrderStatusLabel order={order} />
  </Card>
)
