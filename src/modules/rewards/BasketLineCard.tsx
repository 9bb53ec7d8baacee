import type { ReactNode } from 'react'
import { formatPrice, priceParts } from '../../core/format/price'
import { Card } from '../../core/ui/Card'
import { Price } from '../../core/ui/Price'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import styles from './BasketLineCard.module.css'
import type { BasketLine } from './basket'

interface Props {
  line: BasketLine
  /** Says or changes how many they are. */
  children: ReactNode
}

/** A reward in the basket, with what all of them cost together. */
export const BasketLineCard = ({ line: { reward, plan, item }, children }: Props) => (
  <Card className={styles.card}>
    <div className={styles.picture}>
      <RemoteImage file={reward.imageId} />
    </div>
    <div className={styles.text}>
      <strong>{reward.name}</strong>
      {item.quantity > 1 && (
        <small>{formatPrice(priceParts(plan, { points: item.points }), { quantity: item.quantity })}</small>
      )}
      <div className={styles.foot}>
        {children}
        <span className={styles.price}>
          <Price parts={priceParts(plan, item)} />
        </span>
      </div>
    </div>
  </Card>
)
