import { type PricePart, priceSpans } from '../../../core/format/price'
import { t } from '../../../core/translations/texts'
import { Price } from '../../../core/ui/Price'
import { errorText } from '../../../core/ui/screens/errorText'
import { type BasketTotals, pointsParts, priceParts } from './basket'
import styles from './OrderTotals.module.css'

interface Props {
  of: 'basket' | 'basket_summary'
  totals: BasketTotals | null
  /** A newer answer is on its way. */
  busy: boolean
  /** Why it can't be had: takes the place of the price. */
  refusal: unknown
}

/** What an order costs, and what the member saves. */
export function OrderTotals({ of, totals, busy, refusal }: Props) {
  if (refusal !== null)
    return (
      <p role="alert" className={styles.refusal}>
        {errorText(refusal)}
      </p>
    )
  if (!totals) return <p className={styles.totals} aria-busy={busy} />
  const { moneyDiscount, bonusPointTypes, bonusPoints } = totals
  const saved: PricePart[] = [...pointsParts(bonusPointTypes, bonusPoints || null), { money: moneyDiscount ?? 0 }]
  return (
    <dl className={styles.totals} aria-busy={busy}>
      {priceSpans(saved).length > 0 && hasAmount(saved) && (
        <div>
          <dt>{t(`rewards.${of}.discount`)}</dt>
          <dd>
            <Price parts={saved} negate />
          </dd>
        </div>
      )}
      <div className={styles.total}>
        <dt>{t(`rewards.${of}.total`)}</dt>
        <dd>
          <Price parts={priceParts(totals)} absolute showZeroPoints />
        </dd>
      </div>
    </dl>
  )
}

const hasAmount = (parts: readonly PricePart[]) => parts.some((part) => ('points' in part ? part.points : part.money))
