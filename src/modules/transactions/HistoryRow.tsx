import { formatDateTime } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { Price } from '../../core/ui/Price'
import { Icon } from '../../core/ui/pictures/Icon'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import styles from './HistoryRow.module.css'
import { currencyOf, dateOf, type HistoryItem, itemId, placeTextOf, rowAmountOf, titleOf } from './history'
import { transactionDetails } from './routes'
import { transactionIcon } from './transactionIcon'

interface Props {
  item: HistoryItem
  title?: string
  /** What it has cost; a refund or a bill is less than nothing. */
  money?: number
  /** Says so where it has neither brought nor cost anything. */
  showsNothing?: boolean
  /** What the tap is called, and the entry that it is about. */
  name?: string
  about?: string | number
  'data-key': string
}

/** What it was, when and where, and what it has brought or cost. Opens its details. */
export function HistoryRow({
  item,
  title = titleOf(item),
  money = rowAmountOf(item),
  showsNothing = false,
  name = 'transactions_item_tap',
  about = itemId(item),
  ...rest
}: Props) {
  const { transaction } = item
  const date = dateOf(item)
  const points = transaction?.points ?? 0
  const place = placeTextOf(item)
  return (
    <TapArea
      name={name}
      className={styles.row}
      onClick={() =>
        services.get(NavigationService).pushNamed(transactionDetails, { transactionId: 0, itemId: itemId(item) })
      }
      {...tapsAbout('Transaction', about)}
      {...rest}
    >
      <Icon name={transactionIcon(transaction?.type)} size={32} />
      <span className={styles.words}>
        {date && <small>{formatDateTime(date)}</small>}
        <strong>{title}</strong>
        {place && <span>{place}</span>}
      </span>
      {(points !== 0 || money !== 0 || showsNothing) && (
        <span className={styles.price}>
          {(points !== 0 || money === 0) && <Price parts={[{ points }]} />}
          {money !== 0 && <Price parts={[{ money, currency: currencyOf(item) }]} />}
        </span>
      )}
    </TapArea>
  )
}
