import { formatMoney } from '../../../core/format/money'
import { numberFormat } from '../../../core/format/numbers'
import { formatPrice } from '../../../core/format/price'
import { t } from '../../../core/translations/texts'
import { Card } from '../../../core/ui/Card'
import { currencyOf, type HistoryItem } from '../history'
import type { TransactionProduct } from '../transaction'
import styles from './TransactionDetails.module.css'

interface Props {
  item: HistoryItem
  products: readonly TransactionProduct[]
  texts: 'transactions' | 'ext.transactions'
  withPrices?: boolean
}

/** What was bought, how much of it and at what price, with the discounts on it. */
export function TransactionProductsSection({ item, products, texts, withPrices = true }: Props) {
  if (!products.length) return null
  return (
    <Card className={styles.bought}>
      <h2>{t(`${texts}.details.product.title`)}</h2>
      <table className={styles.products}>
        <thead>
          <tr>
            {(['name', 'quantity', ...(withPrices ? (['price'] as const) : [])] as const).map((column) => (
              <th key={column} scope="col">
                {t(`${texts}.details.product.${column}`)}
              </th>
            ))}
          </tr>
        </thead>
        {products.map((product, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same thing can be bought twice
          <ProductRows key={at} product={product} item={item} texts={texts} withPrices={withPrices} />
        ))}
      </table>
    </Card>
  )
}

function ProductRows({ product, item, texts, withPrices }: Omit<Props, 'products'> & { product: TransactionProduct }) {
  const { code, name, categoryName, quantity, points, value, discounts } = product
  const { pumpNumber, productCode } = item.refueling ?? {}
  const currency = currencyOf(item)
  const unit = t(`${texts}.details.product.points_unit`)
  const money = { money: value ?? 0, currency }
  return (
    <tbody>
      <tr>
        <td>
          {(texts === 'ext.transactions' && categoryName) || name}
          {pumpNumber != null && code === (productCode ?? code) && (
            <small>{t('ext.transactions.details.product.pump_number', { number: pumpNumber })}</small>
          )}
        </td>
        <td>{quantity !== null && numberFormat(0, 3, false).format(quantity)}</td>
        {withPrices && <td>{formatPrice(points === null ? [money] : [{ points, pointTypeName: unit }, money])}</td>}
      </tr>
      {discounts
        ?.filter(({ amount }) => (amount ?? 0) > 0)
        .map(({ ruleCode, name, amount }) => (
          <tr key={`${ruleCode} ${name}`} className={styles.discount}>
            <td colSpan={withPrices ? 2 : 1}>{name}</td>
            <td>{formatMoney(amount, { currency, negate: true })}</td>
          </tr>
        ))}
    </tbody>
  )
}
