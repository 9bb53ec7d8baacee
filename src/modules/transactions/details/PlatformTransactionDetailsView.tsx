import type { ReactNode } from 'react'
import { formatAddress, formatFullName } from '../../../core/format/address'
import { formatDate } from '../../../core/format/dates'
import { formatMoney } from '../../../core/format/money'
import { formatWhole } from '../../../core/format/numbers'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { TapArea } from '../../../core/ui/TapArea'
import { useWatched } from '../../../core/ui/useWatched'
import { couponDetails } from '../../coupons/routes'
import { LocationsRepository } from '../../locations/locationsRepository'
import { orderDetails } from '../../orders/routes'
import { type HistoryItem, placeTextOf, stationOf, titleOf } from '../history'
import type { Transaction, TransactionCoupon } from '../transaction'
import { couponName, generalFacts } from './generalFacts'
import styles from './TransactionDetails.module.css'
import { TransactionGeneralSection } from './TransactionGeneralSection'
import { TransactionProductsSection } from './TransactionProductsSection'
import { transactionDetailsScreen } from './transactionDetailsScreen'
import { bookedProducts, productsOf } from './transactionFacts'

const navigation = () => services.get(NavigationService)

/** One that the member has got, and may want to use. */
const couponLink = (coupon: TransactionCoupon) => (
  <TapArea
    name="transaction_coupon_tap"
    className={styles.link}
    onClick={() => coupon.id && navigation().pushNamed(couponDetails, { couponId: coupon.id })}
  >
    {couponName(coupon)}
  </TapArea>
)

const shown = [
  'date',
  'subscription_name',
  'subscription_billing',
  'redeemed_points',
  'discount_points',
  'used_coupons',
  'received_coupons',
  'price',
  'discount',
  'transferred_from',
  'transferred_to',
  'gained_points',
  'loyalty_card',
  'status',
] as const

function bookedFacts(booked: Transaction) {
  const { transferorFirstName, transferorLastName, transfereeFirstName, transfereeLastName, subscriptionBill } = booked
  const { periodStartDate: start, periodEndDate: end } = subscriptionBill ?? {}
  const money = (amount: number | null, negate = false) =>
    amount && formatMoney(amount, { currency: booked.currencyCode, negate })
  // What was taken off is less than nothing.
  const saved = (text: string | 0 | null) => text && <span className={styles.saved}>{text}</span>
  return {
    price: money(booked.totalValue),
    discount: saved(money(booked.discountValue, true)),
    discount_points: saved(booked.discountPoints && formatWhole(-booked.discountPoints)),
    subscription_name: subscriptionBill?.name,
    subscription_billing: start && end && `${formatDate(start)} - ${formatDate(end)}`,
    transferred_from: formatFullName({ firstName: transferorFirstName, lastName: transferorLastName }),
    transferred_to: formatFullName({ firstName: transfereeFirstName, lastName: transfereeLastName }),
  }
}

/** Fuel that no points were booked for is known to the pump alone. */
function factsOf(item: HistoryItem) {
  const facts: Partial<Record<(typeof shown)[number], ReactNode>> = {
    ...generalFacts(item, couponLink),
    ...(item.transaction && bookedFacts(item.transaction)),
  }
  return shown.map((name) => ({ label: t(`transactions.details.general.${name}`), value: facts[name] }))
}

/** Stations in the same town may have the same name. */
function StationAddress({ item }: { item: HistoryItem }) {
  const reference = stationOf(item)
  const station = useWatched(() => services.get(LocationsRepository).watchStation(reference))
  if (station === undefined && (reference.id || reference.code)) return <p />
  const address = station?.address && formatAddress(station.address)
  return address && address !== placeTextOf(item) ? <p>{address}</p> : null
}

/** Points that one member gives another have no price. */
const isTransfer = ({ transaction }: HistoryItem) =>
  !!(
    transaction?.transferorFirstName ||
    transaction?.transferorLastName ||
    transaction?.transfereeFirstName ||
    transaction?.transfereeLastName
  )

const OrderButton = ({ orderId, transactionId }: { orderId: number; transactionId: number }) => (
  <Card>
    <Button
      look="text"
      name="transaction_order_button"
      data-key="transaction_details_screen_order_button"
      onClick={() => navigation().pushNamed(orderDetails, { orderId })}
      {...tapsAbout('Transaction', transactionId)}
    >
      {t('transactions.details.order')}
    </Button>
  </Card>
)

export const PlatformTransactionDetailsView = transactionDetailsScreen({
  title: 'transactions.details.title',
  nameOf: (item) => (item.transaction ? (item.transaction.typeName ?? '') : titleOf(item)),
  address: StationAddress,
  products: ({ item }) =>
    item.transaction?.type === 'SR' ? null : (
      <TransactionProductsSection
        item={item}
        products={item.transaction ? bookedProducts(item.transaction) : productsOf(item)}
        texts="transactions"
        withPrices={!isTransfer(item)}
      />
    ),
  general: ({ item }) => (
    <>
      <TransactionGeneralSection title={t('transactions.details.general.title')} facts={factsOf(item)} />
      {item.transaction?.orderId && (
        <OrderButton orderId={item.transaction.orderId} transactionId={item.transaction.transactionId} />
      )}
    </>
  ),
})
