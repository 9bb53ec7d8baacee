import { formatPrice, type PricePart } from '../../core/format/price'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Price } from '../../core/ui/Price'
import styles from './OrderItemsCard.module.css'
import { OrderStatusLabel } from './OrderStatusLabel'
import type { Order, OrderItem } from './order'
import { orderItemGroups } from './orderItemGroups'
import { RewardLine } from './RewardLine'

const price = (item: OrderItem, points: number | null, money: number | null, currency: string | null): PricePart[] => [
  { points: points ?? 0, pointType: item.pointType, pointTypeName: item.pointTypeName },
  { money: money ?? 0, currency },
]

export const OrderItemsCard = ({ order }: { order: Order }) => (
  <Card data-key="order_details_screen_items_widget">
    <h2>{t('orders.details.items.title')}</h2>
    {orderItemGroups(order.rewards ?? []).map((items) => (
      <section key={`${items[0].supplier} ${items[0].status}`} className={styles.group}>
        <div className={styles.fact}>
          <span>{t('orders.details.items.supplier')}</span>
          <strong>{items[0].supplierName || t('orders.details.default_supplier')}</strong>
        </div>
        {items[0].statusName && (
          <div className={styles.fact}>
            <span>{t('orders.details.items.status')}</span>
            <OrderStatusLabel order={items[0]} />
          </div>
        )}
        {items.map((item, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same reward can be ordered at two prices
          <div key={at} className={styles.item}>
            <RewardLine reward={item}>
              <small>
                {formatPrice(price(item, item.points, item.money, order.currencyCode), {
                  quantity: Math.trunc(item.quantity ?? 1),
                })}
              </small>
              <span className={styles.total}>
                <Price parts={price(item, item.totalPoints, item.totalMoney, order.currencyCode)} />
              </span>
            </RewardLine>
          </div>
        ))}
      </section>
    ))}
  </Card>
)
