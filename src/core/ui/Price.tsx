import { type PricePart, type PriceStyle, priceSpans } from '../format/price'
import styles from './Price.module.css'

interface Props extends PriceStyle {
  parts: readonly PricePart[]
}

/** Points, money or both; the units smaller than the numbers. */
export const Price = ({ parts, ...style }: Props) => (
  <span className={styles.price}>
    {priceSpans(parts, style).map(({ kind, text }, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a price is written anew as a whole
      <span key={at} className={styles[kind]}>
        {text}
      </span>
    ))}
  </span>
)
