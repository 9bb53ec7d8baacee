import { Fragment, type ReactNode } from 'react'
import { formatCardNumber } from '../../../core/format/cardNumber'
import { dateFormat, formatTime } from '../../../core/format/dates'
import { formatMoney } from '../../../core/format/money'
import { formatWhole } from '../../../core/format/numbers'
import { formatPrice } from '../../../core/format/price'
import { amountOf, currencyOf, dateOf, discountOf, type HistoryItem, paidOf } from '../history'
import type { TransactionCoupon } from '../transaction'
import styles from './TransactionDetails.module.css'
import { statusTextOf } from './transactionFacts'

const longDate = (date: Date) =>
  `${dateFormat({ day: 'numeric', month: 'long', year: 'numeric' }).format(date)}, ${formatTime(date)}`

const lines = <T,>(items: readonly T[], line: (item: T) => ReactNode) =>
  // biome-ignore lint/suspicious/noArrayIndexKey: two lines may say the same
  items.length ? items.map((item, at) => <Fragment key={at}>{line(item)}</Fragment>) : null

export const couponName = ({ typeName, couponNumber }: TransactionCoupon) => typeName ?? couponNumber

/** All that can be told of an entry, by the names of its labels; null for what it doesn't have. */
export function generalFacts(
  item: HistoryItem,
  coupon = (one: TransactionCoupon): ReactNode => <span>{couponName(one)}</span>,
) {
  const { transaction } = item
  const money = (amount: number | null) =>
    amount ? formatMoney(amount, { currency: currencyOf(item), absolute: true }) : null
  const [date, paid, discount] = [dateOf(item), paidOf(item), discountOf(item)]
  const balances = (isShown: (points: number) => boolean) =>
    lines(
      transaction?.pointsBalances?.filter(({ points }) => points !== null && isShown(points)) ?? [],
      ({ points, pointTypeName }) => <span>{formatPrice([{ points: points!, pointTypeName }])}</span>,
    )
  return {
    date: date && longDate(date),
    used_coupons: lines(transaction?.usedCoupons ?? [], (one) => <span>{couponName(one)}</span>),
    received_coupons: lines(transaction?.issuedCoupons ?? [], coupon),
    redeemed_points: balances((points) => points < 0),
    gained_points: balances((points) => points >= 0),
    discount_points: transaction?.discountPoints ? formatWhole(Math.abs(transaction.discountPoints)) : null,
    total: money(amountOf(item)),
    price: money(paid),
    discount: discount ? <span className={styles.saved}>{money(discount)}</span> : null,
    status: statusTextOf(item),
    loyalty_card: transaction?.identifierNo && formatCardNumber(transaction.identifierNo),
  }
}
