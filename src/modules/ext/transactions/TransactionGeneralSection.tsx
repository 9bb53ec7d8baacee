import type { ReactNode } from 'react'
import { dateFormat, formatTime } from '../../../core/format/dates'
import { formatMoney } from '../../../core/format/money'
import { formatWhole } from '../../../core/format/numbers'
import { formatPrice } from '../../../core/format/price'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { amountOf, currencyOf, dateOf, discountOf, type HistoryItem, paidOf } from '../../transactions/history'
import type { TransactionCoupon, TransactionPointsBalance } from '../../transactions/transaction'
import styles from './TransactionDetails.module.css'
import { rulePointsOf, statusTextOf } from './transactionFacts'

const longDate = (date: Date) =>
  `${dateFormat({ day: 'numeric', month: 'long', year: 'numeric' }).format(date)}, ${formatTime(date)}`

const couponNames = (coupons: readonly TransactionCoupon[] | null | undefined) =>
  coupons?.length ? lines(coupons.map(({ typeName, couponNumber }) => typeName ?? couponNumber)) : null

const balanceLines = (balances: readonly TransactionPointsBalance[]) =>
  balances.length
    ? lines(balances.map(({ points, pointTypeName }) => formatPrice([{ points: points!, pointTypeName }])))
    : null

const lines = (texts: readonly ReactNode[]) =>
  // biome-ignore lint/suspicious/noArrayIndexKey: two lines may say the same
  texts.map((text, at) => <span key={at}>{text}</span>)

/** When it was, what it cost, and which points and coupons came and went with it. */
export function TransactionGeneralSection({ item }: { item: HistoryItem }) {
  const { transaction } = item
  const money = (amount: number) => formatMoney(amount, { currency: currencyOf(item), absolute: true })
  const [date, total, paid, discount] = [dateOf(item), amountOf(item), paidOf(item), discountOf(item)]
  const balances = transaction?.pointsBalances?.filter(({ points }) => points !== null) ?? []
  const rules = transaction?.triggeredRules?.filter((rule) => rulePointsOf(rule) > 0) ?? []
  const gained = balances.filter(({ points }) => points! >= 0)
  const facts = {
    date: date && longDate(date),
    used_coupons: couponNames(transaction?.usedCoupons),
    received_coupons: couponNames(transaction?.issuedCoupons),
    redeemed_points: balanceLines(balances.filter(({ points }) => points! < 0)),
    discount_points: transaction?.discountPoints ? formatWhole(Math.abs(transaction.discountPoints)) : null,
    total: total ? money(total) : null,
    price: paid && discount ? money(paid) : null,
    discount: discount ? <span className={styles.saved}>{money(discount)}</span> : null,
    gained_points: balanceLines(gained),
    status: statusTextOf(item),
    loyalty_card: transaction?.identifierNo,
  }
  return (
    <Card>
      <h2>{t('ext.transactions.details.general.title')}</h2>
      <dl className={styles.facts}>
        {(Object.keys(facts) as (keyof typeof facts)[])
          .filter((name) => facts[name])
          .map((name) => (
            <div key={name}>
              <dt>{t(`ext.transactions.details.general.${name}`)}</dt>
              <dd>{facts[name]}</dd>
              {name === 'gained_points' &&
                rules.map((rule) => (
                  <dd key={rule.code} className={styles.rule}>
                    <span>{rule.ruleShortName ?? rule.name}</span>
                    <span>{formatPrice([{ points: rulePointsOf(rule) }])}</span>
                  </dd>
                ))}
            </div>
          ))}
      </dl>
    </Card>
  )
}
