import styles from './OrderCard.module.css'
import { orderTone } from './orderStatus'

interface Props {
  /** Or one of the rewards in it. */
  order: { status: string | null; statusName: string | null }
}

export const OrderStatusLabel = ({ order: { status, statusName } }: Props) => (
  <span className={styles.status} data-tone={orderTone(status)}>
    {statusName}
  </span>
)
