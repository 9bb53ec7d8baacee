import { formatAddress } from '../../core/format/address'
import { formatDateTime } from '../../core/format/dates'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Card } from '../../core/ui/Card'
import { Icon, type IconName } from '../../core/ui/Icon'
import { Price } from '../../core/ui/Price'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { TapArea } from '../../core/ui/TapArea'
import { tapsAbout } from '../../core/ui/tapsAbout'
import { defineSection } from '../home/homeSection'
import { amountOf, dateOf, type HistoryItem, itemId, placeOf } from './history'
import styles from './homeSection.module.css'
import { transactionDetails, transactionsList } from './routes'
import { TransactionsRepository } from './transactionsRepository'

/** By the type of the booking; what has none is a purchase. */
const icons: readonly (readonly [types: string, icon: IconName])[] = [
  ['BR AN', 'transactions/transaction_redemption'],
  ['RF RV', 'transactions/transaction_refunds'],
  ['ER', 'transactions/transaction_sale'],
  ['PF AT PT AY PI PM AC AQ PE PL 3P PQ', 'transactions/transaction_points'],
  ['CD AZ', 'transactions/transaction_charity'],
  ['CA CL CQ CR BL BU AA MM M2', 'transactions/transaction_profile'],
]
export const transactionIcon = (type: string): IconName =>
  icons.find(([types]) => types.split(' ').includes(type))?.[1] ?? 'transactions/transaction_default'

const open = (item: HistoryItem) =>
  services.get(NavigationService).pushNamed(transactionDetails, { transactionId: 0, itemId: itemId(item) })

function HistoryRow({ item }: { item: HistoryItem }) {
  const { transaction, refueling, station } = item
  const date = dateOf(item)
  const [points, money] = [transaction?.points ?? 0, amountOf(item)]
  const currency = transaction?.currencyCode ?? refueling?.currency
  return (
    <TapArea
      name="transactions_item_tap"
      className={styles.row}
      onClick={() => open(item)}
      {...tapsAbout('Transaction', itemId(item))}
    >
      <Icon name={transactionIcon(transaction?.type ?? 'ER')} size={32} />
      <span className={styles.words}>
        {date && <small>{formatDateTime(date)}</small>}
        <strong>{transaction?.typeName ?? t('ext.transactions.general.fueling')}</strong>
        <span>{placeOf(item) ?? (station?.address && formatAddress(station.address))}</span>
      </span>
      {(points !== 0 || money !== 0) && (
        <span className={styles.price}>
          {points !== 0 && <Price parts={[{ points }]} />}
          {money !== 0 && <Price parts={[{ money, currency }]} />}
        </span>
      )}
    </TapArea>
  )
}

/** The last things that the member has bought, earned or spent. */
export const transactionsSection = defineSection<readonly HistoryItem[]>({
  watch: () => services.get(TransactionsRepository).watchHistory(5),
  refresh: () => [services.get(TransactionsRepository).refreshHistory()],
  body: ({ data: items }) =>
    items.length ? (
      <>
        <SectionHeading
          showAll={() => services.get(NavigationService).pushNamed(transactionsList)}
          name="see_all_transactions_button"
        >
          {t('ext.transactions.home.title')}
        </SectionHeading>
        <Card className={styles.card}>
          {items.map((item) => (
            <HistoryRow key={itemId(item)} item={item} />
          ))}
        </Card>
      </>
    ) : null,
})
