import type { ReactNode } from 'react'
import { formatPrice, priceParts } from '../../../core/format/price'
import { Card } from '../../../core/ui/Card'
import { Price } from '../../../core/ui/Price'
import { RewardLine } from '../../orders/RewardLine'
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
    <RewardLine reward={reward}>
      {item.quantity > 1 && (
        <small>{formatPrice(priceParts(plan, { points: item.points }), { quantity: item.quantity })}</small>
      )}
      <div className={styles.foot}>
        {children}
        <span className={styles.price}>
          <Price parts={priceParts(plan, item)} />
        </span>
      </div>
    </RewardLine>
  </Card>
)
